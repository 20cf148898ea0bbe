import { pause } from '../../../main/service/pause';
import { ASK_FIRST } from '../../allowed';
import { Failure } from '../../body';
import { plain } from '../land/blocks';
import { pickUp } from '../legs/pickUp';
import type { Vec3 } from '../libraries';
import { isEntrusted } from '../owned';
import type { Hands } from './hands';
import { amount } from './itemWords';
import type { Workshop } from './obtain';
import { sourceOf } from './sources';

interface Crop {
  block: string;
  seed: string;
  ripe: number;
}

/** The crops by what they yield. */
const CROPS: Record<string, Crop> = {
  wheat: { block: 'wheat', seed: 'wheat_seeds', ripe: 7 },
  carrot: { block: 'carrots', seed: 'carrot', ripe: 7 },
  potato: { block: 'potatoes', seed: 'potato', ripe: 7 },
  beetroot: { block: 'beetroots', seed: 'beetroot_seeds', ripe: 3 },
};

const NEAR = 48;
const MAX_BLOCKS = 64;
/** How far water reaches into a field. */
const WATER_REACH = 4;
const NEW_FIELD = 9;
/** How long a slow world may take to till a block. */
const TILLS_MS = 3000;
const LOOK_MS = 50;
/** Free earth farther away may be kept for another crop. */
const CLOSE = 12;

/** Returns the crop that a word means, as "carrots". */
export function cropNamed(word: unknown): string {
  const name = String(word ?? 'wheat').toLowerCase();
  return [name, name.replace(/e?s$/, '')].find((crop) => crop in CROPS) ?? name;
}

const hoesIn = ({ self: { bot } }: Hands) =>
  Object.keys(bot.registry.itemsByName).filter((name) => name.endsWith('_hoe'));

/** Whether she would sow or use up what she keeps for the player. */
export const farmsWithEntrusted = (crop: string, hands: Hands, workshop: Workshop): boolean =>
  isEntrusted(hands.self, CROPS[crop]?.seed ?? '') ||
  workshop.spendsEntrusted([{ items: hoesIn(hands), count: 1 }]);

/** A call of `farm`. An interrupted call continues with it. */
export interface FarmCall {
  yields: string;
  isAllowed: boolean;
  /** How many blocks of free earth she has sown. */
  sown: number;
  /** How many plants she has replaced. */
  replaced: number;
  /** Returns how much she has harvested. */
  harvested?: () => number;
  /** The earth of a new field. */
  newField?: readonly Vec3[];
}

/** Sows free earth close to her, harvests ripe crops and sows again, or makes a field. */
export async function farm(
  call: FarmCall,
  hands: Hands,
  workshop: Workshop,
  signal: AbortSignal,
): Promise<string> {
  const { claims } = hands.self;
  const { yields, isAllowed } = call;
  const crop = CROPS[yields];
  if (!crop) throw new Failure('bad_args', `on fields grow ${Object.keys(CROPS).join(', ')}`);
  if (call.newField) return sow(call.newField, crop, hands, workshop, signal);
  const free = hands.bag.count([crop.seed]) > 0 ? tilledNear(hands) : [];
  const mayUse = (at: Vec3) => isAllowed || claims.isHers(at);
  await plant(free.filter(mayUse), crop, call, hands, signal);
  const { sown } = call;
  try {
    const field = { crop, call, mayUse, isOthersFree: !free.every(mayUse) };
    const harvest = await tend(field, hands, workshop, signal);
    return sown > 0 ? `you sowed ${amount(sown, yields)}, and then ${harvest}` : harvest;
  } catch (error) {
    if (sown === 0 || !(error instanceof Failure)) throw error;
    return `you sowed ${amount(sown, yields)} where the earth was free`;
  }
}

interface Field {
  crop: Crop;
  call: FarmCall;
  mayUse: (at: Vec3) => boolean;
  /** Whether others have tilled earth close by that is free. */
  isOthersFree: boolean;
}

/** Harvests ripe crops and sows again. If there are none, she makes a field. */
async function tend(
  { crop, call, mayUse, isOthersFree }: Field,
  hands: Hands,
  workshop: Workshop,
  signal: AbortSignal,
): Promise<string> {
  const { self, bag } = hands;
  const { bot, land, legs } = self;
  const { yields } = call;
  const type = bot.registry.blocksByName[crop.block]?.id ?? -1;
  const growing = land.find([type], NEAR, MAX_BLOCKS);
  const allowedPlants = growing.filter(mayUse);
  if (allowedPlants.length === 0 && (growing.length > 0 || isOthersFree)) {
    throw new Failure('refused', `that field is somebody's: ${ASK_FIRST}`);
  }
  if (growing.length === 0 && !call.harvested) {
    call.newField = fieldNear(hands);
    return sow(call.newField, crop, hands, workshop, signal);
  }
  const ripe = allowedPlants.filter(
    (at) => Number(bot.blockAt(at)?.getProperties().age ?? bot.blockAt(at)?.metadata) >= crop.ripe,
  );
  if (ripe.length === 0 && !call.harvested) {
    throw new Failure('target_not_found', `the ${yields} isn't ripe yet`);
  }
  call.harvested ??= bag.countGains([yields]);
  const { harvested } = call;
  let why = new Failure('error', `there was no ${yields} on it`);
  for (const at of ripe) {
    self.progress = () => `${harvested()} ${yields} harvested`;
    try {
      await legs.untilFree(signal);
      // Stand beside the plant: she can only pick up items that are close.
      await legs.near(at, 1.5, { signal });
      await hands.dig(at, signal, { isAllowed: true });
      await pickUp(self, { names: [yields, crop.seed], within: 3, signal });
      if (bag.count([crop.seed]) === 0) continue;
      await hands.place(at, [crop.seed], signal);
      call.replaced++;
    } catch (error) {
      if (!(error instanceof Failure)) throw error;
      why = error;
    }
  }
  if (harvested() === 0) throw why;
  return `you harvested ${amount(harvested(), yields)}, and sowed ${call.replaced} again`;
}

/** Sows tilled earth. */
async function plant(
  spots: readonly Vec3[],
  { seed }: Crop,
  call: FarmCall,
  hands: Hands,
  signal: AbortSignal,
): Promise<void> {
  const { self, bag } = hands;
  for (const at of spots) {
    if (bag.count([seed]) === 0) break;
    self.progress = () => `${call.sown} blocks sown`;
    try {
      await self.legs.untilFree(signal);
      if (!hands.reaches(at)) await self.legs.near(at, 2, { signal });
      await hands.place(at.offset(0, 1, 0), [seed], signal);
      call.sown++;
    } catch (error) {
      if (!(error instanceof Failure)) throw error;
    }
  }
}

/** Returns the tilled earth close to her where nothing grows. */
function tilledNear({ self: { bot, land } }: Hands): Vec3[] {
  const types = land.types((name) => name === 'farmland');
  const isFree = (at: Vec3) =>
    /^(cave_)?air$/.test(bot.blockAt(at.offset(0, 1, 0), false)?.name ?? '');
  return land.find(types, CLOSE, MAX_BLOCKS, isFree);
}

/** Tills and sows a new field, as far as her seeds go. */
async function sow(
  field: readonly Vec3[],
  crop: Crop,
  hands: Hands,
  workshop: Workshop,
  signal: AbortSignal,
): Promise<string> {
  const { self, bag } = hands;
  const { bot, claims, legs } = self;
  if (field.length === 0) {
    throw new Failure('target_not_found', "a field needs water beside earth that is nobody's");
  }
  const isSown = (at: Vec3) => bot.blockAt(at.offset(0, 1, 0))?.name === crop.block;
  const bare = field.filter((at) => !isSown(at));
  const hasSeeds = () => bag.count([crop.seed]) > 0;
  const isWild = sourceOf(bot.registry, crop.seed) !== undefined;
  if (!isWild && !hasSeeds() && !field.some(isSown)) {
    const advice = 'a first one has to be found, as in the fields of a village';
    throw new Failure('missing_materials', `you have no ${plain(crop.seed)} to sow: ${advice}`);
  }
  const hoes = hoesIn(hands);
  await workshop.obtain([{ items: hoes, count: 1 }], signal);
  if (isWild) {
    const seeds = { items: [crop.seed], count: bare.length };
    await workshop.obtain([seeds], signal).catch((error) => {
      if (!(error instanceof Failure) || !hasSeeds()) throw error;
    });
  }
  let why = new Failure('error', "the earth here can't be tilled");
  for (const at of bare) {
    const hoe = bag.find(hoes);
    if (!hoe || !hasSeeds()) break;
    self.progress = () => `${field.filter(isSown).length} of ${field.length} sown`;
    try {
      await legs.untilFree(signal);
      if (!hands.reaches(at)) await legs.near(at, 2, { signal });
      const above = at.offset(0, 1, 0);
      await hands.dig(above, signal);
      const earth = bot.blockAt(at);
      if (!earth) continue;
      await hands.hold(hoe);
      await bot.activateBlock(earth);
      const isTilled = () => bot.blockAt(at)?.name === 'farmland';
      for (let ms = 0; ms < TILLS_MS && !isTilled(); ms += LOOK_MS) await pause(LOOK_MS, signal);
      if (!isTilled()) continue;
      claims.mark(at);
      await hands.place(above, [crop.seed], signal);
    } catch (error) {
      if (!(error instanceof Failure)) throw error;
      why = error;
    }
  }
  const sown = field.filter(isSown).length;
  if (sown === 0) throw why;
  const rest = sown < field.length && !hasSeeds() ? ', and you have no more to sow' : '';
  return `a field of ${sown} ${plain(crop.block)} is sown${rest}; it takes a day or two to ripen`;
}

/** Returns free earth that water reaches. */
function fieldNear({ self }: Hands): Vec3[] {
  const { bot, claims, land } = self;
  const water = land.types((name) => name === 'water' || name === 'flowing_water');
  const isEarth = (at: Vec3) => {
    const [earth, above] = [bot.blockAt(at, false), bot.blockAt(at.offset(0, 1, 0), false)];
    const isFree = above?.boundingBox === 'empty' && !/water|lava/.test(above.name);
    return isFree && /^(grass_block|dirt|grass)$/.test(earth?.name ?? '') && claims.mayDig(earth);
  };
  for (const shore of land.find(water, NEAR, MAX_BLOCKS, (at) => land.isOpen(at))) {
    const spots: Vec3[] = [];
    for (let x = -WATER_REACH; x <= WATER_REACH; x++) {
      for (let z = -WATER_REACH; z <= WATER_REACH; z++) {
        const at = shore.offset(x, 0, z);
        if (isEarth(at)) spots.push(at);
      }
    }
    const near = spots.sort((one, other) => one.distanceTo(shore) - other.distanceTo(shore));
    if (near.length >= NEW_FIELD) return near.slice(0, NEW_FIELD);
  }
  return [];
}
