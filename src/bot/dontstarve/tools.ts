import { msg } from '#shared/i18n/message';
import { ALLOWED, ASK_FIRST } from '../allowed';
import { Failure, type Tool } from '../body';
import { withCount } from '../count';
import { guestIn, guestName } from '../guests';
import { tendFire } from './fire';
import { counted, idOf, isCalled, plain, withoutArticle, withPlainNames } from './itemWords';
import type { Item } from './messages';
import { isFound, make, obtain, pickUp } from './obtain';
import type { Place } from './place';
import type { Seen } from './sight';
import type { Survivor } from './survivor';

const WALK_S = 60;
/** How many "some wood" is. */
const DEFAULT_COUNT = 4;
const FLEE_S = 10;
/** From this distance on, a chest isn't beside the player. */
const BESIDE_PLAYER = 6;
const EVERYTHING = /^(everything|all)\b/i;
const FOOD = /^(some )?food$/i;
/** Actions that work on everything of a kind, by the kind's name. */
const SORTS: Readonly<Record<string, string>> = { tree: 'chop', rocks: 'mine', campfire: 'fire' };

const text = (description: string) => ({ type: 'string', description });
const count = { type: 'integer' };

type Deed = (
  survivor: Survivor,
  input: ReturnType<typeof withCount>,
  signal: AbortSignal,
  attempt: {
    /** The input as the model wrote it. It stays the same object if the deed starts again. */
    call: object;
    /** Whether an urgent task of her body has interrupted this deed. */
    isResumed: boolean;
  },
) => Promise<string>;

/** Returns her tools in this game. Her body looks after itself while she uses them. */
export function tools(place: Place, playerName: string): Tool[] {
  /** What she has put into chests herself, and may take out again. */
  const deposits = new Map<string, number>();
  /** How many of each item she has got herself. The rest may be the player's. */
  const gathered = new Map<string, number>();
  /** How many of those she has got because the player asked for them. */
  const fetched = new Map<string, number>();
  /** The calls of `get` that are for the player. */
  const callsForPlayer = new WeakSet<object>();
  /** How many items a call of `cook` has cooked before it was interrupted. */
  const cookedFor = new WeakMap<object, number>();
  const noteGathered = (id: string, change: number) =>
    gathered.set(id, Math.max(0, (gathered.get(id) ?? 0) + change));
  /** Whether this is hers. `except` has how many of each item don't count. */
  const isGathered = (input: Record<string, unknown>, except?: ReadonlyMap<string, number>) => {
    const { item, count } = withCount(input);
    const { sight } = place.survivor;
    const items = carriedAs(place.survivor, String(item));
    const isOwn = ({ p }: Item) =>
      (count ?? sight.count(p)) <= (gathered.get(p) ?? 0) - (except?.get(p) ?? 0);
    return items.length > 0 && items.every(isOwn);
  };
  /** Whether making this may use up what others gave her. Tools and clothes aren't ingredients. */
  const spendsGifts = (item: unknown) => {
    const { sight } = place.survivor;
    const isGift = ({ p, f }: Item) =>
      !f.includes('equip') && sight.count(p) > (gathered.get(p) ?? 0);
    return !isFound(idOf(String(item))) && sight.carried.some(isGift);
  };
  /** Counts how often she was told to run. */
  let flights = 0;
  /** Returns one item of each kind in her bag that is called this. */
  function carriedAs({ sight }: Survivor, words: string): Item[] {
    const isMeant = ({ p, f }: Item) =>
      EVERYTHING.test(words) ||
      (FOOD.test(words) ? f.includes('eat') : isCalled(p, words) || p === idOf(words));
    const from = EVERYTHING.test(words) ? (sight.frame?.self.inv ?? []) : sight.carried;
    return [...new Map(from.filter(isMeant).map((item) => [item.p, item])).values()];
  }
  const carriedBy = ({ sight }: Survivor) =>
    new Map(sight.carried.map(({ p }) => [p, sight.count(p)]));
  /** Returns which items have become fewer since `before`, and by how many. */
  const usedOf = (before: ReadonlyMap<string, number>, { sight }: Survivor) =>
    [...before]
      .map(([id, count]) => ({ id, used: count - sight.count(id) }))
      .filter(({ used }) => used > 0);
  const isPlayer = (who: unknown) =>
    who === undefined || ['player', 'me', playerName, place.player?.n].includes(String(who));

  const deed = (tool: Omit<Tool, 'kind' | 'run'>, run: Deed): Tool => ({
    ...tool,
    kind: 'deed',
    run: (input, signal) =>
      place.use(async (survivor, signal, isResumed) => {
        const before = carriedBy(survivor);
        try {
          return withPlainNames(
            await run(survivor, withCount(input), signal, { call: input, isResumed }),
          );
        } catch (error) {
          if (!(error instanceof Failure)) throw error;
          throw new Failure(error.reason, withPlainNames(error.message));
        } finally {
          for (const { id, used } of usedOf(before, survivor)) {
            noteGathered(id, -used);
            fetched.set(id, Math.min(fetched.get(id) ?? 0, survivor.sight.count(id)));
          }
        }
      }, signal),
  });

  /** Returns the thing of this name in sight with the lowest rank, and among those the nearest. */
  const find = async (
    survivor: Survivor,
    words: unknown,
    signal: AbortSignal,
    fits = (_thing: Seen) => true,
    rank = (_thing: Seen) => 0,
  ): Promise<Seen> => {
    const name = guestIn(String(words)) ?? String(words);
    const around = () => survivor.sight.around.filter(fits);
    const isNamed = ({ n, u, p, f }: Seen) =>
      (n === name && !place.isPlayer(u)) ||
      isCalled(p, name) ||
      f.includes(SORTS[idOf(name)] ?? '');
    let all = around().filter(isNamed);
    if (all.length === 0) {
      const ids = await survivor.idsOf(name, signal);
      all = around().filter(({ p }) => ids.includes(p));
      // Such as "spider" for a "spider_warrior".
      if (all.length === 0) all = around().filter(({ p }) => ids.some((id) => p.includes(id)));
    }
    const [found] = all.sort((a, b) => rank(a) - rank(b));
    if (!found)
      throw new Failure('target_not_found', `there is no ${withoutArticle(name)} in sight`);
    return found;
  };
  const carried = async (survivor: Survivor, words: unknown, signal: AbortSignal) => {
    const [known] = carriedAs(survivor, String(words));
    if (known) return known;
    const ids = await survivor.idsOf(String(words), signal);
    const item = survivor.sight.carried.find(({ p }) => ids.includes(p));
    if (!item) throw new Failure('missing_materials', `you have no ${words}`);
    return item;
  };
  /** Does something with each kind of item that is meant, and returns the texts about it. */
  const withEach = async (
    survivor: Survivor,
    words: unknown,
    signal: AbortSignal,
    act: (id: string) => Promise<string>,
  ) => {
    const items = EVERYTHING.test(String(words))
      ? carriedAs(survivor, String(words))
      : [await carried(survivor, words, signal)];
    if (items.length === 0) throw new Failure('missing_materials', 'your bag is empty');
    const done: string[] = [];
    for (const { p } of items) {
      try {
        done.push(await act(p));
      } catch (error) {
        if (!(error instanceof Failure) || done.length === 0) throw error;
        return [...done, error.message].join(', ');
      }
    }
    return done.join(', ');
  };
  const targetOf = async (survivor: Survivor, who: unknown, signal: AbortSignal) => {
    if (isPlayer(who)) return { userid: place.userid, label: playerName };
    const { g, n, p } = await find(survivor, who, signal);
    return { guid: g, label: n === undefined ? plain(p) : guestName(n) };
  };

  return [
    deed(
      {
        name: 'get',
        activity: msg('gathering…'),
        description:
          'Get things into your bag: you pick, chop, mine and craft whatever it takes, tools too.',
        input: { item: text('e.g. "wood", "berries", "axe"'), count, allowed: ALLOWED },
        required: ['item'],
        needsPermission: ({ item }) => spendsGifts(item),
        onPlanned(input, isForPlayer) {
          if (isForPlayer) callsForPlayer.add(input);
        },
      },
      async (survivor, { item, count, allowed }, signal, { call }) => {
        const ids = await survivor.idsOf(String(item), signal);
        if (!ids[0]) throw await survivor.unknown(String(item), signal);
        const id = ids.find(isFound) ?? (await survivor.productOf(ids[0], signal));
        const wanted = count ?? (isFound(id) && !id.startsWith('dug_') ? DEFAULT_COUNT : 1);
        const before = carriedBy(survivor);
        try {
          const missing = wanted - survivor.sight.count(id);
          if (allowed === true && missing > 0) await pickUp(survivor, id, missing, signal, true);
          await obtain(survivor, id, wanted, signal);
        } finally {
          // What is made of the player's things belongs to the player.
          const isPlayers = usedOf(before, survivor).some(
            ({ id, used }) => used > (gathered.get(id) ?? 0),
          );
          const got = survivor.sight.count(id) - (before.get(id) ?? 0);
          if (got > 0 && (isFound(id) || !isPlayers)) {
            noteGathered(id, got);
            if (callsForPlayer.has(call)) fetched.set(id, (fetched.get(id) ?? 0) + got);
          }
        }
        const has = survivor.sight.count(id);
        // She may have eaten some of it on the way.
        if (has === 0)
          return isFound(id) ? `you have no ${plain(id)} left` : `the ${plain(id)} stands`;
        return `you have ${counted(Math.min(has, wanted), id)}`;
      },
    ),
    deed(
      {
        name: 'build',
        activity: msg('building…'),
        description:
          'Build something here, such as a campfire, a chest or a science machine. You get what it is made of first.',
        input: { what: text('e.g. "campfire"') },
        required: ['what'],
      },
      async (survivor, { what }, signal, { isResumed }) => {
        const [id] = await survivor.idsOf(String(what), signal);
        if (!id) throw await survivor.unknown(String(what), signal);
        const had = survivor.sight.count(id);
        const isThere = () => survivor.sight.around.some(({ p }) => p === id);
        const wasThere = isThere();
        // In the cold, she may have interrupted this for a fire.
        const hasFire = isResumed && id === 'campfire' && wasThere;
        const isMade =
          hasFire ||
          (await make(survivor, id, signal).catch((error) => {
            // In the cold, her body may have used the ingredients for a fire by itself.
            if (wasThere || !isThere()) throw error;
            return true;
          }));
        if (isMade) {
          const isCarried = survivor.sight.count(id) > had;
          return `the ${withoutArticle(String(what))} ${isCarried ? 'is in your bag' : 'stands'}`;
        }
        throw new Failure('target_not_found', `you know of nothing to build called "${what}"`);
      },
    ),
    deed(
      {
        name: 'go',
        activity: msg('heading somewhere…'),
        description:
          'Walk to the player and come along again, or to somebody or something that you see and wait there.',
        input: { to: text('the player if left out') },
        needsPermission: ({ to }) => !isPlayer(to),
      },
      async (survivor, { to }, signal) => {
        const target = await targetOf(survivor, to, signal);
        await survivor.do('goto', { ...target, timeoutS: WALK_S }, signal);
        // She may have been told to stop as she arrived.
        signal.throwIfAborted();
        await follow(isPlayer(to));
        return `you are there: ${to ?? playerName}`;
      },
    ),
    deed(
      {
        name: 'give',
        activity: msg('bringing something…'),
        description:
          'Hand somebody things from your bag. Animals may take food, and a telltale heart revives a ghost.',
        input: { item: text('what, or "everything"'), count, to: text('the player if left out') },
        required: ['item'],
        concernsPlayer: true,
        isQuick({ item, to }, planned) {
          const { survivor } = place;
          const isThere = isPlayer(to)
            ? place.player !== undefined
            : survivor.sight.around.some(({ n }) => n === (guestIn(String(to)) ?? to));
          const meant = EVERYTHING.test(String(item))
            ? []
            : carriedAs(survivor, String(withCount({ item }).item));
          // If she is still to get more of it, she hands over everything afterwards.
          const isSought = planned.some(({ tool, input }) => {
            const { item } = withCount(input);
            const words = [String(item), ...(tool.name === 'cook' ? [`cooked ${item}`] : [])];
            return meant.some(({ p }) => words.some((one) => isCalled(p, one) || p === idOf(one)));
          });
          return isThere && meant.length > 0 && !isSought;
        },
        isForOthers: ({ to }) => !isPlayer(to),
        needsPermission: (input) => !isPlayer(input.to) && !isGathered(input, fetched),
      },
      async (survivor, { item, count, to }, signal) => {
        const target = await targetOf(survivor, to, signal);
        return withEach(survivor, item, signal, async (id) => {
          const given = count ?? survivor.sight.count(id);
          const told = await survivor.do('give', { item: id, count: given, ...target }, signal);
          if (isPlayer(to)) fetched.set(id, Math.max(0, (fetched.get(id) ?? 0) - given));
          return told;
        });
      },
    ),
    deed(
      {
        name: 'chest',
        activity: msg('rummaging through chests…'),
        description:
          'Put things into a chest or an ice box, where food keeps longer, or take some out.',
        input: {
          do: { enum: ['put', 'take'] },
          item: text('what'),
          count,
          where: text(
            'e.g. "ice box"; the chest beside the player, or the nearest one, if left out',
          ),
          allowed: ALLOWED,
        },
        required: ['do', 'item'],
        needsPermission: (input) => input.do !== 'put' || !isGathered(input),
      },
      async (survivor, { do: op, item, count, where = 'chest', allowed }, signal) => {
        const isStore = ({ f }: Seen) => f.includes('container');
        const [id = idOf(String(item))] =
          op === 'put' ? [] : await survivor.idsOf(String(item), signal);
        const { player } = place;
        // "This chest" is the one beside the player.
        const fromPlayer = ({ x, z }: Seen) =>
          player ? Math.min(Math.hypot(x - player.x, z - player.z), BESIDE_PLAYER) : 0;
        const depositIn = ({ g }: Seen, id: string) => deposits.get(`${g} ${id}`) ?? 0;
        const chest = await find(survivor, where, signal, isStore, (one) =>
          op !== 'put' && allowed !== true && depositIn(one, id) > 0 ? -1 : fromPlayer(one),
        );
        const ownOf = (id: string) => depositIn(chest, id);
        const move = async (op: 'store' | 'take', id: string, count: number) => {
          const order = { op, container: chest.g, item: id, count };
          const message = await survivor.do('container', order, signal);
          const moved = Number(/\d+/.exec(message)?.[0] ?? 0) * (op === 'store' ? 1 : -1);
          deposits.set(`${chest.g} ${id}`, Math.max(0, ownOf(id) + moved));
          return message;
        };
        if (op === 'put') {
          return withEach(survivor, item, signal, (id) =>
            move('store', id, count ?? survivor.sight.count(id)),
          );
        }
        const wanted = count ?? (ownOf(id) || 1);
        if (allowed !== true && wanted > ownOf(id)) {
          const why = `you put no ${plain(id)} in there, so it would be somebody's: ${ASK_FIRST}`;
          throw new Failure('refused', why);
        }
        return move('take', id, wanted);
      },
    ),
    deed(
      {
        name: 'fight',
        activity: msg('fighting…'),
        description:
          'Attack a creature. You defend yourself and the player without being told, so this is only for what keeps away.',
        input: { target: text('e.g. "spider"'), allowed: ALLOWED },
        required: ['target'],
        needsPermission: false,
        // After "run!", she doesn't go back to the fight.
        occasion: () => flights,
      },
      async (survivor, { target, allowed }, signal) => {
        const isCreature = ({ f }: Seen) => f.includes('combat') && !f.includes('player');
        const isWild = ({ f }: Seen) => !f.includes('pet');
        const foe = await find(survivor, target, signal, isCreature, (one) => Number(!isWild(one)));
        if (!isWild(foe) && allowed !== true) {
          const why = `the ${plain(foe.p)} is somebody's: ${ASK_FIRST}`;
          throw new Failure('refused', why);
        }
        return survivor.do('attack', { guid: foe.g, label: `the ${plain(foe.p)}` }, signal);
      },
    ),
    deed(
      {
        name: 'cook',
        activity: msg('cooking…'),
        description: 'Cook food from your bag over a fire that you see.',
        input: { item: text('what'), count },
        required: ['item'],
        needsPermission: (input) => !isGathered(input),
      },
      async (survivor, { item, count }, signal, { call }) => {
        const { p, f } = await carried(survivor, item, signal);
        if (!f.includes('cookable')) {
          throw new Failure('refused', `${plain(p)} can't be cooked over a fire`);
        }
        const fires = survivor.sight.around.filter(({ f }) => f.includes('cooker'));
        const fire = fires.find(({ f }) => f.includes('burning'));
        if (!fire) {
          const why =
            fires.length > 0 ? 'the fire has gone out: feed it first' : 'there is no fire in sight';
          throw new Failure('target_not_found', why);
        }
        let cooked = cookedFor.get(call) ?? 0;
        for (const wanted = count ?? cooked + survivor.sight.count(p); cooked < wanted; ) {
          const raw = survivor.sight.carried.find((one) => one.p === p);
          if (!raw) return `you cooked ${counted(cooked, p)}, and have no more`;
          const order = { name: 'COOK', target: fire.g, invobject: raw.g };
          await survivor.do('action', order, signal).catch((error) => {
            if (!(error instanceof Failure) || cooked === 0) throw error;
            throw new Failure('partial', `you cooked only ${cooked} ${plain(p)}: ${error.message}`);
          });
          cookedFor.set(call, ++cooked);
        }
        return `you cooked ${counted(cooked, p)}`;
      },
    ),
    deed(
      {
        name: 'tend_fire',
        activity: msg('tending the fire…'),
        description:
          'Feed the fire that you see, or make one where there is none. In the heat, this is a fire that cools.',
        needsPermission: false,
      },
      (survivor, _input, signal) => tendFire(survivor, signal),
    ),
    deed(
      {
        name: 'use',
        activity: msg('rummaging in the bag…'),
        description: 'Take something from your bag into your hand, put it on, or eat it.',
        input: { item: text('what') },
        required: ['item'],
        needsPermission: (input) => !isGathered(input),
      },
      async (survivor, { item }, signal) => {
        const { g, f, p } = await carried(survivor, item, signal);
        if (!f.includes('eat') || f.includes('equip')) {
          return survivor.do('equip', { guid: g }, signal);
        }
        await survivor.do('action', { name: 'EAT', invobject: g }, signal);
        return `you ate ${plain(p)}`;
      },
    ),
    {
      ...deed(
        {
          name: 'run_away',
          activity: msg('running away…'),
          description: 'Run from danger at once, and leave the current enemy alone for a while.',
          needsPermission: false,
        },
        async (survivor, _input, signal) => {
          await survivor.do('flee', { seconds: FLEE_S }, signal);
          return 'you run';
        },
      ),
      isUrgent: true,
      onPlanned: () => {
        flights++;
        place.cancelCare();
      },
    },
    {
      name: 'follow',
      kind: 'moment',
      description: `Come along with ${playerName} from now on, whenever you are not busy.`,
      needsPermission: false,
      run: () => follow(true),
    },
    {
      name: 'stay',
      kind: 'moment',
      description: 'Wait where you are.',
      run: () => follow(false),
    },
  ];

  async function follow(isFollowing: boolean): Promise<string> {
    const can = await place.follow(isFollowing);
    if (!isFollowing) return 'you wait here';
    return can
      ? `you follow ${playerName}`
      : `${playerName} isn't around: you follow once you have found each other`;
  }
}
