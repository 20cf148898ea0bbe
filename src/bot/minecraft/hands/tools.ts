import { ALLOWED } from '../../allowed';
import { type Call, Failure, type Tool } from '../../body';
import { countIn } from '../../count';
import { buildTool, takeDownTool } from '../build/tool';
import { isAir } from '../land/blocks';
import { describeWay } from '../land/directions';
import type { Vec3 } from '../libraries';
import { isEntrusted } from '../owned';
import type { Self } from '../self';
import type { Wanted } from './bag';
import { Chests, type Moves } from './chest';
import { cropNamed, type FarmCall, farm, farmsWithEntrusted } from './farm';
import { handOver, limitsFor, noteFetched } from './fetched';
import { type FishCall, fish, ROD } from './fish';
import { give } from './give';
import { Hands } from './hands';
import { amounts, countFor, itemsNamed, total } from './itemWords';
import { fetchLost, lostItems } from './lost';
import { Workshop } from './obtain';

type Input = Record<string, unknown>;

const text = (description: string) => ({ type: 'string', description });
const number = (description: string) => ({ type: 'integer', description });
const USUAL_CATCH = 3;
/** How far away she sees what lies around. */
const LOOK_STEPS = 24;

/** Matches "some wood" and "a few". These mean a usual amount, but "wood" alone means all of it. */
const SOME = /^(some|(a )?few|several)\b/i;

/** Items whose blocks have other names. */
const OTHERWISE_NAMED =
  /_seeds$|_berries$|^(redstone|string|sign|banner|repeater|comparator|carrot|potato|cocoa_beans|pitcher_pod)$/;

/** Where a call of `place` has tried last. If it was interrupted, the block may be there already. */
const placed = new WeakMap<Input, Vec3>();

/**
 * How many items she should have in the end. An interrupted call continues with the same number.
 */
const targets = new WeakMap<Input, number>();

/** The items that each call of `get` has picked up. */
const finds = new WeakMap<Input, Map<string, number>>();

/** The calls of `get` that are for the player. */
const callsForPlayer = new WeakSet<Input>();

const farmCalls = new WeakMap<Input, FarmCall>();
const fishCalls = new WeakMap<Input, FishCall>();

/** The items that each call of `chest` has moved, and the chest beside the player at its start. */
const chestCalls = new WeakMap<Input, { moves: Moves; meant: Vec3 | undefined }>();

/** Returns the tools for everything that she does with her hands. */
export function handTools(self: Self): Tool[] {
  const hands = new Hands(self);
  const workshop = new Workshop(hands);
  const { bag } = hands;
  const chests = new Chests(hands);

  const requestedItems = (input: Input): string[] => {
    const names = itemsNamed(self.bot.registry, input.item);
    if (names.length > 0) return names;
    throw new Failure('bad_args', `the game has no item "${input.item}": use its English name`);
  };
  const isEverything = ({ item }: Input) => /^(everything|all)$/i.test(String(item));
  const arePlayers = (names: readonly string[]) => names.some((name) => isEntrusted(self, name));
  const isPlayers = (input: Input) =>
    arePlayers(
      isEverything(input) ? chests.spare.names : itemsNamed(self.bot.registry, input.item),
    );
  const isToPlayer = ({ to = 'player' }: Input) => {
    const { who } = self.places.find(String(to)) ?? {};
    return who !== undefined && who === self.company.playerName;
  };
  /** Leaves out the player's own pickaxe, if she has another one to give away. */
  const withoutPlayers = (names: readonly string[]) => {
    const others = names.filter((name) => !isEntrusted(self, name));
    return bag.count(others) > 0 ? others : names;
  };
  const wanted = (input: Input): Wanted => {
    const names = requestedItems(input);
    const isSome = SOME.test(String(input.count ?? input.item));
    return { names, count: isSome ? countFor(input, names[0] ?? '') : countIn(input) };
  };
  /** Returns which of her own things she should part with. */
  const offered = (input: Input): Wanted => {
    if (!isEverything(input)) return wanted(input);
    const { spare } = chests;
    if (spare.names.length > 0) return spare;
    const advice = lostItems(self).length > 0 ? ': get everything that lies around first' : '';
    throw new Failure('missing_materials', `you have nothing but your tools and food${advice}`);
  };

  /** Adds what she keeps, because the model may have wanted to give that away too. */
  const withRest = (input: Input, told: string) => {
    const rest = isEverything(input) && amounts(bag.contents);
    return rest ? `${told}; you keep ${rest}` : told;
  };

  /** Returns what a call of `get` asks for, and how many she should have in the end. */
  const wishOf = (input: Input, items: readonly string[]) => {
    const count = targets.get(input) ?? bag.count(items) + countFor(input, items[0] ?? '');
    return { items, count };
  };
  /** Whether she can put it down: a boat, for example, isn't a block. */
  const isPlaceable = (name: string) =>
    self.bot.registry.blocksByName[name] !== undefined || OTHERWISE_NAMED.test(name);
  const stands = ({ item }: Input, at: Vec3) =>
    `the ${item} stands ${describeWay(self.bot.entity.position, at)}`;
  const noneOf = (input: Input, names: readonly string[]) =>
    new Failure(
      'missing_materials',
      chests.whereabouts(names) ?? `you have no ${input.item}: get it`,
    );

  return [
    {
      name: 'get',
      kind: 'deed',
      description:
        'Get things into your bag by whatever it takes: chop, mine, craft, smelt, hunt, with every tool and part on the way. One call does for "get some wood", "make a pickaxe" or "we need iron". To hand them over, call give after it.',
      input: {
        item: text(
          'What, as "wood", "stone pickaxe", "torch", "cooked beef"; "everything" is what lies around',
        ),
        count: number('How many more than you have'),
        mine: {
          type: 'boolean',
          description:
            'Dig a mine for what lies deep and is not in sight, as diamonds. It takes many minutes, so offer it first',
        },
        allowed: ALLOWED,
      },
      required: ['item'],
      informs: isEverything,
      onPlanned(input, isForPlayer) {
        if (isForPlayer) callsForPlayer.add(input);
      },
      needsPermission(input) {
        const items = itemsNamed(self.bot.registry, input.item);
        return workshop.spendsEntrusted([wishOf(input, items)]);
      },
      async run(input, signal) {
        if (isEverything(input)) {
          const found = finds.get(input) ?? new Map<string, number>();
          finds.set(input, found);
          await fetchLost(hands, signal, { found });
          if (found.size > 0) return `you picked up ${amounts(found)}`;
          const isThere = ([name, at]: [string, Vec3]) =>
            name.endsWith(' died') && at.distanceTo(self.bot.entity.position) > LOOK_STEPS;
          const [place] = [...self.places.all].findLast(isThere) ?? [];
          const advice = place ? `: go to "${place}" first` : '';
          const why = `nothing lies around here that you can see${advice}`;
          throw new Failure('target_not_found', why);
        }
        const items = requestedItems(input);
        const wish = wishOf(input, items);
        targets.set(input, wish.count);
        const permits = { mayMine: input.mine === true, mayHuntAll: input.allowed === true };
        const has = () => amounts(bag.parts({ names: items }));
        const get = async () => {
          await fetchLost(hands, signal, { wish });
          await workshop.obtain([wish], signal, permits);
        };
        const isForPlayer = callsForPlayer.has(input);
        await noteFetched(hands, items, { get, isForPlayer }).catch((error) => {
          if (!(error instanceof Failure)) throw error;
          const why = has() ? `you have ${has()}, but no more: ${error.message}` : error.message;
          throw new Failure(error.reason, chests.whereabouts(items) ?? why);
        });
        return `you now have ${has()}`;
      },
    },
    {
      name: 'give',
      kind: 'deed',
      description: 'Bring things from your bag to somebody.',
      input: {
        item: text('What; "everything" leaves you your tools and food'),
        count: number('How many; all if left out'),
        to: text('Who; the player if left out'),
      },
      required: ['item'],
      concernsPlayer: true,
      isQuick({ item, to = 'player' }, planned) {
        const names = itemsNamed(self.bot.registry, item);
        const { who = '' } = self.places.find(String(to)) ?? {};
        const isThere = self.company.bodyOf(who) !== undefined;
        // If she is still to get more of it, she hands over everything afterwards.
        const yields = ({ tool, input }: Call) =>
          tool.name === 'fish' ? 'fish' : tool.name === 'farm' ? cropNamed(input.crop) : input.item;
        const sought = planned.flatMap((call) => itemsNamed(self.bot.registry, yields(call)));
        return isThere && bag.count(names) > 0 && !names.some((name) => sought.includes(name));
      },
      isForOthers: (input) => !isToPlayer(input),
      needsPermission(input) {
        if (isToPlayer(input)) return false;
        if (isEverything(input)) return isPlayers(input);
        return arePlayers(withoutPlayers(itemsNamed(self.bot.registry, input.item)));
      },
      async run(input, signal) {
        const { count = Infinity, ...kinds } = offered(input);
        if (!isToPlayer(input) && !isEverything(input)) {
          kinds.names = withoutPlayers(kinds.names);
          kinds.limits = limitsFor(hands, kinds.names);
        }
        const parts = bag.parts(kinds);
        const has = total(parts);
        if (has === 0) throw noneOf(input, kinds.names);
        const to = String(input.to ?? 'player');
        const { who = '' } = self.places.locate(to);
        const body = self.company.bodyOf(who);
        if (!body) throw new Failure('target_not_found', `you can't see ${to}: go there first`);
        const gift = { parts, count: Math.min(count, has), to: self.company.call(who) };
        const names = [...parts.keys()];
        const giving = { to: who, give: () => give(gift, body, hands, signal) };
        const told = withRest(input, await handOver(hands, names, giving));
        const isAll = count > has && count < Infinity && bag.count(names) === 0;
        return isAll ? `${told}; you had no more` : told;
      },
    },
    {
      name: 'chest',
      kind: 'deed',
      description: 'Use the chests around: look what is inside, put things in or take some out.',
      input: {
        do: { type: 'string', enum: ['look', 'put', 'take'] },
        item: text('What to put or take, or "everything". You then keep your tools and food'),
        count: number('How many; all if left out'),
        allowed: ALLOWED,
      },
      required: ['do'],
      informs: ({ do: action }) => action === 'look',
      needsPermission: (input) => input.do !== 'put' || isPlayers(input),
      onPlanned: (input) =>
        void chestCalls.set(input, { moves: new Map(), meant: chests.atPlayer }),
      async run(input, signal) {
        const call = chestCalls.get(input) ?? { moves: new Map(), meant: chests.atPlayer };
        chestCalls.set(input, call);
        const { moves, meant } = call;
        const isAllowed = input.allowed === true;
        const search = { meant, isAllowed, signal };
        if (input.do === 'look' || input.item === undefined) return chests.look(search);
        if (input.do === 'put') {
          return withRest(input, await chests.put(offered(input), moves, search));
        }
        const all = { names: Object.keys(self.bot.registry.itemsByName) };
        return chests.take(isEverything(input) ? all : wanted(input), moves, search);
      },
    },
    buildTool(self, hands, workshop),
    takeDownTool(self, hands, workshop),
    {
      name: 'place',
      kind: 'deed',
      description: 'Put something from your bag down, as a torch, a chest or a bed.',
      input: { item: text('What'), near: text('A player or a place; here if left out') },
      required: ['item'],
      needsPermission: (input) => isPlayers(input) || self.places.isHidden(input.near),
      async run(input, signal) {
        const names = requestedItems(input).filter(isPlaceable);
        if (names.length === 0) {
          const advice = 'give it to somebody who does';
          throw new Failure('refused', `you can't put a ${input.item} down: ${advice}`);
        }
        const begun = placed.get(input);
        if (begun && self.claims.isHers(begun) && !isAir(self.bot.blockAt(begun)?.name ?? 'air')) {
          return stands(input, begun);
        }
        const item = bag.find(names);
        if (!item) throw noneOf(input, names);
        const near = input.near === undefined ? undefined : self.places.locate(input.near);
        if (near && near.at.distanceTo(self.bot.entity.position) > 3) {
          const { x, y, z } = near.at;
          await self.legs.near(near.isFlat ? { x, z } : { x, y, z }, 2, { signal });
        }
        const note = (spot: Vec3) => void placed.set(input, spot);
        return stands(input, await hands.putDown(item.name, signal, note));
      },
    },
    {
      name: 'farm',
      kind: 'deed',
      description:
        'Look after a field: harvest what is ripe and sow again. Where there is none, you make one near water.',
      input: {
        crop: { type: 'string', enum: ['wheat', 'carrot', 'potato', 'beetroot'] },
        allowed: ALLOWED,
      },
      needsPermission: ({ crop }) => farmsWithEntrusted(cropNamed(crop), hands, workshop),
      run(input, signal) {
        const { crop, allowed } = input;
        const isAllowed = allowed === true;
        const call = farmCalls.get(input) ?? {
          yields: cropNamed(crop),
          isAllowed,
          sown: 0,
          replaced: 0,
        };
        farmCalls.set(input, call);
        return farm(call, hands, workshop, signal);
      },
    },
    {
      name: 'fish',
      kind: 'deed',
      description: 'Fish in the nearest water. You make a rod if you have none.',
      input: { count: number('How many') },
      needsPermission: () => workshop.spendsEntrusted([ROD]),
      run(input, signal) {
        const call = fishCalls.get(input) ?? {
          count: countIn(input) ?? USUAL_CATCH,
          caught: new Map(),
        };
        fishCalls.set(input, call);
        return fish(call, hands, workshop, signal);
      },
    },
  ];
}
