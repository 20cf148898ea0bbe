import { msg } from '#shared/i18n/message';
import { ALLOWED, ASK_FIRST } from '../allowed';
import { Failure, type Tool } from '../body';
import { guestIn, guestName } from '../guests';
import { counted, idOf, plain, withPlainNames } from './itemWords';
import type { Item } from './messages';
import { isFound, make, obtain } from './obtain';
import type { Place } from './place';
import type { Seen } from './sight';
import type { Survivor } from './survivor';

const WALK_S = 60;
const BESIDE = 4;
/** How many "some wood" is. */
const DEFAULT_COUNT = 4;

const text = (description: string) => ({ type: 'string', description });
const count = { type: 'integer' };

type Deed = (
  survivor: Survivor,
  input: Record<string, unknown>,
  signal: AbortSignal,
) => Promise<string>;

/** Returns her tools in this game. Her body looks after itself while she uses them. */
export function tools(place: Place, playerName: string): Tool[] {
  /** What she has put into chests herself, and may take out again. */
  const deposits = new Map<string, number>();
  /** How many of each item she has got herself. The rest may be the player's. */
  const gathered = new Map<string, number>();
  const noteGathered = (id: string, change: number) =>
    gathered.set(id, Math.max(0, (gathered.get(id) ?? 0) + change));
  const isGathered = ({ item, count }: Record<string, unknown>) => {
    const id = idOf(String(item));
    return Number(count ?? place.survivor.sight.count(id)) <= (gathered.get(id) ?? 0);
  };
  const carriedBy = ({ sight }: Survivor) =>
    new Map(sight.carried.map(({ p }) => [p, sight.count(p)]));
  /** Returns which items have become fewer since `before`, and by how many. */
  const usedOf = (before: ReadonlyMap<string, number>, { sight }: Survivor) =>
    [...before]
      .map(([id, count]) => ({ id, used: count - sight.count(id) }))
      .filter(({ used }) => used > 0);
  const isPlayer = (who: unknown) =>
    who === undefined || ['player', playerName, place.player?.n].includes(String(who));

  const deed = (tool: Omit<Tool, 'kind' | 'run'>, run: Deed): Tool => ({
    ...tool,
    kind: 'deed',
    run: (input, signal) =>
      place.use(async (survivor, signal) => {
        const before = carriedBy(survivor);
        try {
          return withPlainNames(await run(survivor, input, signal));
        } catch (error) {
          if (!(error instanceof Failure)) throw error;
          throw new Failure(error.reason, withPlainNames(error.message));
        } finally {
          for (const { id, used } of usedOf(before, survivor)) noteGathered(id, -used);
        }
      }, signal),
  });

  /** Returns the nearest thing of this kind in sight, if possible one that is `preferred`. */
  const find = (
    { sight }: Survivor,
    words: unknown,
    fits = (_thing: Seen) => true,
    preferred = fits,
  ): Seen => {
    const name = guestIn(String(words)) ?? String(words);
    const id = idOf(name);
    const all = sight.around.filter(
      (thing) =>
        fits(thing) &&
        ((thing.n === name && !place.isPlayer(thing.u)) || thing.p === id || thing.p.includes(id)),
    );
    const found = all.find(preferred) ?? all[0];
    if (!found) throw new Failure('target_not_found', `there is no ${plain(id)} in sight`);
    return found;
  };
  const carried = ({ sight }: Survivor, words: unknown): Item => {
    const item = sight.carried.find(({ p }) => p === idOf(String(words)));
    if (!item) throw new Failure('missing_materials', `you have no ${words}`);
    return item;
  };
  const targetOf = (survivor: Survivor, who: unknown) => {
    if (isPlayer(who)) return { userid: place.userid, label: playerName };
    const { g, n, p } = find(survivor, who);
    return { guid: g, label: n === undefined ? plain(p) : guestName(n) };
  };

  return [
    deed(
      {
        name: 'get',
        activity: msg('gathering…'),
        description:
          'Get things into your bag: you pick, chop, mine and craft whatever it takes, tools too.',
        input: { item: text('e.g. "wood", "berries", "axe"'), count },
        required: ['item'],
      },
      async (survivor, { item, count }, signal) => {
        const id = idOf(String(item));
        const wanted = Number(count ?? (isFound(id) ? DEFAULT_COUNT : 1));
        const before = carriedBy(survivor);
        try {
          await obtain(survivor, id, wanted, signal);
        } finally {
          // What is made of the player's things belongs to the player.
          const isPlayers = usedOf(before, survivor).some(
            ({ id, used }) => used > (gathered.get(id) ?? 0),
          );
          const got = survivor.sight.count(id) - (before.get(id) ?? 0);
          if (got > 0 && (isFound(id) || !isPlayers)) noteGathered(id, got);
        }
        return `you have ${counted(wanted, id)}`;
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
      async (survivor, { what }, signal) => {
        const id = idOf(String(what));
        if (await make(survivor, id, signal)) return `the ${plain(id)} stands`;
        throw new Failure('target_not_found', `nobody can build a ${what}`);
      },
    ),
    deed(
      {
        name: 'go',
        activity: msg('heading somewhere…'),
        description:
          'Walk to the player and come along again, or to somebody or something that you see and wait there.',
        input: { to: text('the player if left out') },
      },
      async (survivor, { to }, signal) => {
        const target = targetOf(survivor, to);
        await survivor.do('goto', { ...target, timeoutS: WALK_S }, signal);
        await follow(isPlayer(to));
        return `you are there: ${to ?? playerName}`;
      },
    ),
    deed(
      {
        name: 'give',
        activity: msg('bringing something…'),
        description: 'Hand somebody things from your bag.',
        input: { item: text('what'), count, to: text('the player if left out') },
        required: ['item'],
        needsPermission: (input) => !isPlayer(input.to) && !isGathered(input),
      },
      async (survivor, { item, count, to }, signal) => {
        const { p } = carried(survivor, item);
        const all = survivor.sight.count(p);
        const order = { item: p, count: Number(count ?? all), ...targetOf(survivor, to) };
        return survivor.do('give', order, signal);
      },
    ),
    deed(
      {
        name: 'chest',
        activity: msg('rummaging through chests…'),
        description: 'Put things into the nearest chest, or take some out.',
        input: { do: { enum: ['put', 'take'] }, item: text('what'), count, allowed: ALLOWED },
        required: ['do', 'item'],
        needsPermission: (input) => input.do !== 'put' || !isGathered(input),
      },
      async (survivor, { do: op, item, count, allowed }, signal) => {
        const chest = find(survivor, 'chest', ({ f }) => f.includes('container'));
        const id = idOf(String(item));
        const isPutting = op === 'put';
        const key = `${chest.g} ${id}`;
        const own = deposits.get(key) ?? 0;
        const wanted = Number(count ?? (isPutting ? survivor.sight.count(id) : own || 1));
        if (!isPutting && !allowed && wanted > own) {
          const why = `the ${plain(id)} there is somebody's: ${ASK_FIRST}`;
          throw new Failure('refused', why);
        }
        const order = {
          op: isPutting ? 'store' : 'take',
          container: chest.g,
          item: id,
          count: wanted,
        };
        const message = await survivor.do('container', order, signal);
        const moved = Number(/\d+/.exec(message)?.[0] ?? 0);
        deposits.set(key, Math.max(0, own + (isPutting ? moved : -moved)));
        return message;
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
        needsPermission: ({ allowed }) => allowed === true,
      },
      async (survivor, { target, allowed }, signal) => {
        const isCreature = ({ f }: Seen) => f.includes('combat') && !f.includes('player');
        const isWild = ({ f }: Seen) => !f.includes('pet');
        const foe = find(survivor, target, isCreature, isWild);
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
      },
      async (survivor, { item, count }, signal) => {
        const { p } = carried(survivor, item);
        const all = Number(count ?? survivor.sight.count(p));
        const fire = find(survivor, 'fire', ({ f }) => f.includes('cooker'));
        for (let cooked = 0; cooked < all; cooked++) {
          const order = { name: 'COOK', target: fire.g, invobject: carried(survivor, item).g };
          await survivor.do('action', order, signal);
        }
        return `you cooked ${counted(all, p)}`;
      },
    ),
    deed(
      {
        name: 'tend_fire',
        activity: msg('tending the fire…'),
        description: 'Feed the fire that you see, or make one where there is none.',
      },
      async (survivor, _input, signal) => {
        const findFire = () => survivor.sight.around.find(({ f }) => f.includes('fire'));
        if (findFire()) await obtain(survivor, 'log', 1, signal);
        // It may have burnt down while she got the log.
        const fire = findFire();
        if (!fire) {
          await make(survivor, 'campfire', signal);
          return 'a campfire burns';
        }
        await survivor.do('goto', { guid: fire.g, range: BESIDE, timeoutS: WALK_S }, signal);
        return survivor.do('lightfire', {}, signal);
      },
    ),
    deed(
      {
        name: 'use',
        description: 'Take something from your bag into your hand, or put it on.',
        input: { item: text('what') },
        required: ['item'],
      },
      (survivor, { item }, signal) =>
        survivor.do('equip', { guid: carried(survivor, item).g }, signal),
    ),
    {
      name: 'follow',
      kind: 'moment',
      description: `Come along with ${playerName} from now on, whenever you are not busy.`,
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
    place.follow(isFollowing);
    return isFollowing ? `you follow ${playerName}` : 'you wait here';
  }
}
