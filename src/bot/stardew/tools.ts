import { msg } from '#shared/i18n/message';
import { Failure, type Tool } from '../body';
import { countIn, withCount } from '../count';
import { guestIn } from '../guests';
import type { Farmhand } from './farmhand';
import type { Near } from './messages';
import { mapCalled, mapWithTranslatedName, placeName } from './places';
import { isNamed, plainWords } from './words';

const text = (description: string) => ({ type: 'string', description });
const count = { type: 'integer' };
const WHOLE_FARM = { scope: 'farm' };
/** Stands for "all" seeds: the mod stops when none are left. */
const MANY = 999;

/** The most that the mod does in one command, and the name of the field with this number. */
const LIMITS = {
  water: { max: Infinity, field: 'count' },
  harvest: { max: 200, field: 'count' },
  gather: { max: 50, field: 'count' },
  till: { max: 30, field: 'count' },
  plant: { max: 20, field: 'count' },
  fish: { max: 5, field: 'casts' },
  chest: { max: 999, field: 'count' },
  place: { max: Infinity, field: 'count' },
} as const;

/** How much she gathers if the player names no number. The rest is 10. */
const GATHERED: Readonly<Record<string, number>> = { forage: 5, debris: 50 };

/** General words for places, such as "home", by the place's name in the game. */
const GENERAL_WORDS: Readonly<Record<string, readonly string[]>> = {
  FarmHouse: ['house', 'home', 'bed', 'casa', 'дом', '家'],
  SeedShop: ['shop', 'store', 'general store', 'pierre'],
  Beach: ['sea', 'ocean', 'shore', 'pier', 'docks', 'tide pools'],
  Town: ['river', 'village', 'square', 'town square', 'graveyard', 'cemetery', 'playground'],
  Farm: ['pond', 'field'],
  Railroad: ['train', 'train station'],
  BusStop: ['bus'],
  Forest: ['travelling cart', 'traveling cart', 'merchant'],
  MovieTheater: ['cinema'],
  CommunityCenter: ['community centre'],
  Mountain: ['lake', 'mountain lake', 'quarry'],
  Mine: ['cave'],
  BathHouse_Entry: ['spa', 'bath'],
  ArchaeologyHouse: ['library'],
  AdventureGuild: ['guild'],
  Saloon: ['pub', 'bar'],
  Hospital: ['doctor', 'hospital'],
  ScienceHouse: ['carpenter'],
  ManorHouse: ['mayor', 'manor'],
  AnimalShop: ['ranch'],
};

/** The game's shops by what people call them. */
const SHOPS: Readonly<Record<string, string>> = {
  pierre: 'SeedShop',
  blacksmith: 'Blacksmith',
  carpenter: 'ScienceHouse',
  ranch: 'AnimalShop',
  saloon: 'Saloon',
  'fish shop': 'FishShop',
};

/** The kinds of items that she gets with tools whose input doesn't name them. */
const YIELDS: Readonly<Record<string, string>> = { harvest: 'crop', fish: 'fish' };

/** Whether words mean an item in her bag by its name or kind. */
const isMeant = (words: unknown, { name, kind }: { name: string; kind: string }) =>
  words !== undefined && [name, kind].some((one) => isNamed(String(words), one));

type Deed = (
  input: ReturnType<typeof withCount>,
  signal: AbortSignal,
  /** The input as the model wrote it. It stays the same object if the deed starts again. */
  call: object,
) => Promise<string>;

/** Returns her tools on a farm. Her body looks after itself while she uses them. */
export function tools(farmhand: Farmhand, playerName: string): Tool[] {
  const deed = (tool: Omit<Tool, 'kind' | 'run'>, run: Deed): Tool => ({
    ...tool,
    kind: 'deed',
    run: (input, signal) => run(withCount(input), signal, input),
  });
  /** Returns a tool that the mod carries out as it is. */
  const verb = (tool: Omit<Tool, 'kind' | 'run'>) =>
    deed(tool, (input, signal) => farmhand.do(tool.name, input, signal));

  /** The progress of each call, with the results of its parts. An interrupted one continues there. */
  const worksOf = new WeakMap<object, { done: number; interrupted: number; results: string[] }>();
  /** Repeats a command until the mod has done this many, or can do no more. */
  const inParts = async (
    name: keyof typeof LIMITS,
    args: object,
    count: number | undefined,
    signal: AbortSignal,
    call: object,
  ): Promise<string> => {
    const { max, field } = LIMITS[name];
    const work = worksOf.get(call) ?? { done: 0, interrupted: 0, results: [] };
    worksOf.set(call, work);
    const told = () => {
      const { interrupted, results } = work;
      return [...results, interrupted > 0 && `${interrupted} before you were interrupted`]
        .filter(Boolean)
        .join('; ');
    };
    const noteDone = (done: number) => {
      work.done += done;
      work.interrupted += done;
    };
    while (count === undefined || work.done < count) {
      const part = count === undefined ? undefined : Math.min(count - work.done, max);
      try {
        const result = await farmhand.do(name, { ...args, [field]: part }, signal, noteDone);
        // In the morning, she does the rest.
        if (!result) continue;
        work.results.push(result);
        work.done += part ?? 0;
        // The mod can do no more: "planted 3 Parsnip Seeds; no more empty tilled soil".
        if (part === undefined || result.includes(';')) break;
      } catch (error) {
        if (!(error instanceof Failure) || work.done === 0) throw error;
        work.results.push(error.message);
        if (work.results.length === 1) throw new Failure(error.reason, told());
        break;
      }
    }
    return told();
  };

  const isPlayer = (who: unknown) =>
    who === undefined ||
    ['player', 'me', 'us', 'here', playerName, farmhand.observation?.player.name].some(
      (name) => name && plainWords(name) === plainWords(String(who)),
    );

  /** Returns what is in sight and has this name, the nearest first. The mod finds chests and machines. */
  const findAll = (words: unknown): Near[] => {
    const wanted = guestIn(String(words)) ?? String(words);
    const { entities = [], tiles } = farmhand.observation ?? {};
    const things = tiles && [
      ...tiles.forage,
      ...tiles.trees,
      ...tiles.ladders,
      ...tiles.rocks.map((rock) => ({ ...rock, kind: 'stone' })),
    ];
    return [...entities, ...(things ?? [])]
      .filter(({ name, kind }) => [name, kind].some((one) => isNamed(wanted, one)))
      .sort((a, b) => a.dist - b.dist);
  };

  /** Returns the game's name for a place that people call so. The mod knows more names. */
  const mapNamed = (words: string): string | undefined => {
    const exits = farmhand.observation?.warps.map(({ to }) => to) ?? [];
    const name = plainWords(words.replace(/['’]s$/, ''));
    return (
      mapCalled(words, exits) ??
      mapCalled(words) ??
      Object.entries(GENERAL_WORDS).find(([, all]) => all.map(plainWords).includes(name))?.[0] ??
      // "The cave" may be "the farm cave".
      exits.find((exit) => plainWords(placeName(exit)).endsWith(` ${name}`))
    );
  };

  /** Comes back to the player after an errand elsewhere, if she was following. */
  const thenBack = async (errand: () => Promise<string>, signal: AbortSignal): Promise<string> => {
    const start = farmhand.observation?.location;
    try {
      return await errand();
    } finally {
      // Otherwise she stays where she was sent.
      if (farmhand.observation?.follow && farmhand.observation.location !== start) {
        // The next task needs her beside the player. If this fails, the errand is done anyway.
        await farmhand
          .do('follow', {}, signal)
          .then(() => farmhand.do('come', {}, signal))
          .catch(() => {});
      }
    }
  };

  /** Ends her way to bed. */
  let bedtime = new AbortController();

  return [
    deed(
      {
        name: 'go',
        activity: msg('heading somewhere…'),
        isUrgent: true,
        description:
          'Go to somebody or something that you see, or to another place, such as "town", "beach" or "house", and wait there. You set off at once, also while you are busy.',
        input: { to: text('in English, or as the game calls it; the player if left out') },
        needsPermission: ({ to }) => !isPlayer(to),
      },
      async ({ to }, signal) => {
        if (isPlayer(to)) {
          await farmhand.do('follow', {}, signal);
          return farmhand.do('come', {}, signal);
        }
        const words = String(to);
        const seen = findAll(words);
        const map =
          mapNamed(words) ?? (seen.length > 0 ? undefined : await mapWithTranslatedName(words));
        const isExact = ({ name, kind }: Near) =>
          [name, kind].some((one) => one && plainWords(one) === plainWords(words));
        // "The house" isn't the bee house.
        const target = seen.find(isExact) ?? (map ? undefined : seen[0]);
        const isLadder = target?.kind === 'ladder' || target?.kind === 'shaft';
        if (target?.handle && isLadder)
          return farmhand.do('interact', { target: target.handle }, signal);
        farmhand.isSentAway = true;
        const wasFollowing = Boolean(farmhand.observation?.follow);
        // Stop following, or she would return to the player at once.
        if (target?.handle) await farmhand.do('unfollow', {}, signal);
        const place = target?.handle ? { target: target.handle } : { location: map ?? words };
        try {
          return await farmhand.do('goTo', place, signal);
        } catch (error) {
          // If she can't get there, she comes along again.
          if (wasFollowing && !farmhand.observation?.follow) {
            await farmhand.do('follow', {}, signal);
          }
          throw error;
        }
      },
    ),
    deed(
      {
        name: 'water',
        activity: msg('watering the crops…'),
        description: 'Water all dry crops of the farm, or so many.',
        needsPermission: false,
        input: { count },
      },
      ({ count }, signal, call) => inParts('water', WHOLE_FARM, count, signal, call),
    ),
    deed(
      {
        name: 'harvest',
        activity: msg('harvesting…'),
        description: 'Harvest all ripe crops of the farm, or so many.',
        needsPermission: false,
        input: { count },
      },
      ({ count }, signal, call) => inParts('harvest', WHOLE_FARM, count, signal, call),
    ),
    deed(
      {
        name: 'till',
        activity: msg('tilling the ground…'),
        description:
          'Till so many tiles of the farm’s ground, beside those that are tilled already.',
        needsPermission: false,
        input: { count },
        required: ['count'],
      },
      ({ count = 1 }, signal, call) => inParts('till', WHOLE_FARM, Number(count), signal, call),
    ),
    deed(
      {
        name: 'plant',
        activity: msg('planting…'),
        description:
          'Plant seeds from your bag, or spread fertilizer, on the nearest tilled ground of the farm.',
        input: { seed: text('which; any if left out'), count },
        required: ['count'],
      },
      ({ count = MANY, ...input }, signal, call) =>
        inParts('plant', { ...WHOLE_FARM, ...input }, Number(count), signal, call),
    ),
    deed(
      {
        name: 'gather',
        activity: msg('gathering…'),
        description:
          'Bring in what lies or grows around you: "forage" also means the eggs in the farm’s buildings, and "debris" clears the farm of stones, twigs, weeds and dead crops.',
        needsPermission: false,
        input: { kind: { enum: ['forage', 'wood', 'stone', 'fiber', 'debris'] }, count },
        required: ['kind'],
      },
      ({ kind, count = GATHERED[String(kind)] ?? 10 }, signal, call) =>
        thenBack(() => inParts('gather', { ...WHOLE_FARM, kind }, count, signal, call), signal),
    ),
    deed(
      {
        name: 'fish',
        activity: msg('fishing…'),
        description:
          'Fish in the nearest water. Ponds of the farm hold mostly trash: go to the river, the lake or the beach first. A cast takes five to ten seconds.',
        needsPermission: false,
        input: { casts: count },
      },
      ({ casts, count = countIn({ count: casts }) ?? 1 }, signal, call) =>
        inParts('fish', { scope: 'map' }, Number(count), signal, call),
    ),
    deed(
      {
        name: 'fight',
        activity: msg('fighting…'),
        description:
          'Attack a monster. You defend yourself without being told, so this is only for what keeps away.',
        needsPermission: false,
        input: { target: text('the nearest if left out') },
      },
      async ({ target }, signal) => {
        const foe = target === undefined ? undefined : findAll(target)[0];
        return farmhand.do('attack', foe?.handle ? { target: foe.handle } : {}, signal);
      },
    ),
    verb({
      name: 'give',
      activity: msg('bringing something…'),
      description: `Hand ${playerName} something from your bag.`,
      needsPermission: false,
      input: { item: text('what'), count },
      required: ['item'],
      isQuick: ({ item }, planned) => {
        const { inventory = [], player } = farmhand.observation ?? {};
        const meant = inventory.filter((one) => isMeant(item, one));
        // If she is still to get more of it, she hands over everything afterwards.
        const isSought = planned.some(({ tool, input }) =>
          [YIELDS[tool.name], input.kind, input.item].some((words) =>
            meant.some((one) => isMeant(words, one)),
          ),
        );
        return player?.sameLocation === true && meant.length > 0 && !isSought;
      },
    }),
    deed(
      {
        name: 'chest',
        activity: msg('rummaging through chests…'),
        description:
          'Put things into a chest, or get some out of the farm’s chests. What lies there is somebody’s: take only what you were allowed to.',
        input: { do: { enum: ['put', 'take'] }, item: text('what, or "everything"'), count },
        required: ['do', 'item'],
      },
      ({ do: action, item, count }, signal, call) =>
        thenBack(
          () => inParts('chest', { action, item, ...WHOLE_FARM }, count, signal, call),
          signal,
        ),
    ),
    deed(
      {
        name: 'use',
        activity: msg('gathering…'),
        description:
          'Look into a chest, take out what kegs and other machines of the farm have made, or pick fruit from trees.',
        input: { what: text('such as "kegs"') },
        required: ['what'],
        informs: () => true,
      },
      ({ what }, signal) => thenBack(() => farmhand.do('interact', { what }, signal), signal),
    ),
    deed(
      {
        name: 'place',
        activity: msg('setting something up…'),
        description:
          'Put something from your bag on the ground beside you, or into machines: into all that take it, or so many.',
        input: { item: text('what'), into: text('the machines, such as "kegs"'), count },
        required: ['item'],
      },
      ({ item, into, count }, signal, call) =>
        into
          ? thenBack(() => inParts('place', { item, into }, count, signal, call), signal)
          : farmhand.do('place', { item, scope: 'beside' }, signal),
    ),
    verb({
      name: 'ship',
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
        needsPermission: false,
        input: { item: text('what'), count, shop: { enum: Object.keys(SHOPS) } },
        required: ['item'],
      },
      ({ item, count, shop = 'pierre' }, signal) =>
        thenBack(async () => {
          await farmhand.do('goTo', { location: SHOPS[String(shop)] ?? SHOPS.pierre }, signal);
          return farmhand.do('buy', { item, qty: count }, signal);
        }, signal),
    ),
    deed(
      {
        name: 'eat',
        activity: msg('eating…'),
        description: 'Eat something from your bag. When you are exhausted you do so by yourself.',
        input: { item: text('the cheapest food if left out') },
      },
      ({ item = 'food' }, signal) => farmhand.do('eat', { item }, signal),
    ),
    deed(
      {
        name: 'go_to_bed',
        activity: msg('going to bed…'),
        description: 'Go home and to bed. The day ends when the player does.',
        needsPermission: false,
        occasion: () => farmhand.nights,
      },
      (_input, signal) => {
        bedtime = new AbortController();
        return farmhand.do('sleep', {}, AbortSignal.any([signal, bedtime.signal]));
      },
    ),
    {
      name: 'follow',
      kind: 'moment',
      description: `Come along with ${playerName} from now on, whenever you are not busy.`,
      needsPermission: false,
      run: () => {
        // In bed, she wouldn't follow.
        bedtime.abort(new Failure('refused', 'you come along instead'));
        return farmhand.order('follow');
      },
    },
    {
      name: 'stay',
      kind: 'moment',
      description: 'Wait where you are.',
      run: () => farmhand.order('unfollow'),
    },
  ];
}
