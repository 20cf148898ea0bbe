import { msg } from '#shared/i18n/message';
import { Failure, type Tool } from '../body';
import { guestIn } from '../guests';
import type { Farmhand } from './farmhand';
import type { Near } from './messages';
import { mapCalled, placeName } from './places';

const text = (description: string) => ({ type: 'string', description });
const count = { type: 'integer' };
const WHOLE_FARM = { scope: 'farm' };

/** The game's shops by what people call them. */
const SHOPS: Readonly<Record<string, string>> = {
  pierre: 'SeedShop',
  blacksmith: 'Blacksmith',
  carpenter: 'ScienceHouse',
  ranch: 'AnimalShop',
  saloon: 'Saloon',
  'fish shop': 'FishShop',
};

type Deed = (input: Record<string, unknown>, signal: AbortSignal) => Promise<string>;

/** Returns her tools on a farm. Her body looks after itself while she uses them. */
export function tools(farmhand: Farmhand, playerName: string): Tool[] {
  const deed = (tool: Omit<Tool, 'kind' | 'run'>, run: Deed): Tool => ({
    ...tool,
    kind: 'deed',
    run,
  });
  /** Returns a tool that the mod carries out as it is. */
  const verb = (tool: Omit<Tool, 'kind' | 'run'>, name = tool.name, fixed = {}) =>
    deed(tool, (input, signal) => farmhand.do(name, { ...fixed, ...input }, signal));

  const isPlayer = (who: unknown) =>
    who === undefined ||
    ['player', playerName, farmhand.observation?.player.name].includes(String(who));

  /** Returns the nearest thing or creature of this name. */
  const find = (words: unknown): Near | undefined => {
    const wanted = (guestIn(String(words)) ?? String(words)).toLowerCase();
    const { entities = [], tiles } = farmhand.observation ?? {};
    const things = tiles
      ? [
          tiles.forage,
          tiles.trees,
          tiles.rocks,
          tiles.chests.map((chest) => ({ ...chest, kind: 'chest' })),
          tiles.machines,
          tiles.ladders,
        ]
      : [];
    return [...entities, ...things.flat()]
      .filter(({ name, kind }) => [name, kind].some((one) => one?.toLowerCase().includes(wanted)))
      .sort((a, b) => a.dist - b.dist)[0];
  };

  /** Returns the game's name for a place. */
  const mapNamed = (words: string): string => {
    const name = words.toLowerCase().replace(/^the |['’]s\b.*/g, '');
    const exits = farmhand.observation?.warps.map(({ to }) => to) ?? [];
    const known: Record<string, string> = {
      house: 'FarmHouse',
      home: 'FarmHouse',
      mines: 'Mine',
      mountains: 'Mountain',
      ...SHOPS,
    };
    return (
      mapCalled(words, exits) ??
      mapCalled(words) ??
      known[name] ??
      // "The cave" may be "the farm cave".
      exits.find((exit) => placeName(exit).endsWith(` ${name}`)) ??
      words.replace(/(?:^|\s)(\p{L})/gu, (_, letter) => letter.toUpperCase())
    );
  };

  return [
    deed(
      {
        name: 'go',
        activity: msg('heading somewhere…'),
        isUrgent: true,
        description:
          'Go to somebody or something that you see, or to another place, such as "town", "beach" or "house", and wait there. You set off at once, also while you are busy.',
        input: { to: text('the player if left out') },
      },
      async ({ to }, signal) => {
        if (isPlayer(to)) {
          await farmhand.do('follow', {}, signal);
          return farmhand.do('come', {}, signal);
        }
        const target = find(to);
        if (!target?.handle) return farmhand.do('goTo', { location: mapNamed(String(to)) }, signal);
        if (target.kind === 'ladder' || target.kind === 'shaft')
          return farmhand.do('interact', { target: target.handle }, signal);
        // Stop following, or she would return to the player at once.
        await farmhand.do('unfollow', {}, signal);
        return farmhand.do('goTo', { target: target.handle }, signal);
      },
    ),
    verb(
      {
        name: 'water',
        activity: msg('watering the crops…'),
        description: 'Water all dry crops of the farm, or so many.',
        input: { count },
      },
      'water',
      WHOLE_FARM,
    ),
    verb(
      {
        name: 'harvest',
        activity: msg('harvesting…'),
        description: 'Harvest all ripe crops of the farm, or so many.',
        input: { count },
      },
      'harvest',
      WHOLE_FARM,
    ),
    verb(
      {
        name: 'till',
        activity: msg('tilling the ground…'),
        description:
          'Till so many tiles of the farm’s ground, beside those that are tilled already.',
        input: { count },
        required: ['count'],
      },
      'till',
      WHOLE_FARM,
    ),
    verb(
      {
        name: 'plant',
        activity: msg('planting…'),
        description:
          'Plant seeds from your bag, or spread fertilizer, on the nearest tilled ground of the farm.',
        input: { seed: text('which; any if left out'), count },
        required: ['count'],
      },
      'plant',
      WHOLE_FARM,
    ),
    verb({
      name: 'gather',
      activity: msg('gathering…'),
      description: 'Bring in what lies or grows nearby: "debris" clears the ground of everything.',
      input: { kind: { enum: ['forage', 'wood', 'stone', 'fiber', 'debris'] }, count },
      required: ['kind'],
    }),
    verb({
      name: 'fish',
      activity: msg('fishing…'),
      description: 'Fish in the nearest water. A cast takes five to ten seconds.',
      input: { casts: count },
    }),
    deed(
      {
        name: 'fight',
        activity: msg('fighting…'),
        description:
          'Attack a monster. You defend yourself without being told, so this is only for what keeps away.',
        input: { target: text('the nearest if left out') },
      },
      async ({ target }, signal) => {
        const foe = target === undefined ? undefined : find(target);
        return farmhand.do('attack', foe?.handle ? { target: foe.handle } : {}, signal);
      },
    ),
    verb({
      name: 'give',
      activity: msg('bringing something…'),
      description: `Hand ${playerName} something from your bag.`,
      input: { item: text('what'), count },
      required: ['item'],
    }),
    deed(
      {
        name: 'chest',
        activity: msg('rummaging through chests…'),
        description:
          'Put things into the nearest chest, or take some out. What lies there is somebody’s: take only what you were allowed to.',
        input: { do: { enum: ['put', 'take'] }, item: text('what'), count },
        required: ['do', 'item'],
        needsPermission: (input) => input.do !== 'put',
      },
      async ({ do: action, item, count }, signal) => {
        const [chest] = farmhand.observation?.tiles.chests ?? [];
        if (!chest) throw new Failure('target_not_found', 'there is no chest in sight');
        return farmhand.do('chest', { action, item, count, target: chest.handle }, signal);
      },
    ),
    verb({
      name: 'ship',
      needsPermission: true,
      activity: msg('filling the shipping bin…'),
      description:
        'Put crops, fish and forage from your bag into the shipping bin: the farm gets the gold overnight.',
      input: { item: text('all of them if left out'), count },
    }),
    deed(
      {
        name: 'buy',
        activity: msg('shopping…'),
        description: 'Go to a shop, buy something with your own gold, and come back.',
        input: { item: text('what'), count, shop: { enum: Object.keys(SHOPS) } },
        required: ['item'],
      },
      async ({ item, count, shop = 'pierre' }, signal) => {
        try {
          await farmhand.do('goTo', { location: SHOPS[String(shop)] ?? SHOPS.pierre }, signal);
          return await farmhand.do('buy', { item, qty: count }, signal);
        } finally {
          // Otherwise she stays where she was sent.
          if (farmhand.observation?.follow) {
            await farmhand.do('follow', {}, signal);
            // The next task needs her beside the player. If the way is blocked, she keeps following.
            await farmhand.do('come', {}, signal).catch(() => {});
          }
        }
      },
    ),
    verb({
      name: 'eat',
      activity: msg('eating…'),
      description: 'Eat something from your bag. When you are exhausted you do so by yourself.',
      input: { item: text('the best if left out') },
    }),
    verb(
      {
        name: 'go_to_bed',
        activity: msg('going to bed…'),
        description: 'Go home and to bed. The day ends when the player does.',
        occasion: () => farmhand.nights,
      },
      'sleep',
    ),
    {
      name: 'follow',
      kind: 'moment',
      description: `Come along with ${playerName} from now on, whenever you are not busy.`,
      run: () => farmhand.order('follow'),
    },
    {
      name: 'stay',
      kind: 'moment',
      description: 'Wait where you are.',
      run: () => farmhand.order('unfollow'),
    },
  ];
}
