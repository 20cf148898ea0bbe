import type { Bot } from 'mineflayer';
import type { Block } from 'prismarine-block';
import type { Entity } from 'prismarine-entity';
import { pause } from '../../main/service/pause';
import { Failure, type Senses } from '../body';
import type { Errands } from './errands';
import { Hands } from './hands/hands';
import { isBed } from './land/blocks';
import { DIMENSIONS } from './land/dimension';
import { pickUp } from './legs/pickUp';
import type { Vec3 } from './libraries';
import type { Self } from './self';

const SEARCH_STEPS = 40;
const MAX_BEDS = 16;
const WALK_MS = 40_000;
/** A bed is taken if somebody is this close to its foot. */
const TAKEN_DISTANCE = 1.8;
const LIE_DOWN_MS = 800;
const GET_UP_MS = 400;
const TIME_MS = 1500;
const MORNING_MS = 10_000;
/** The game may report several times that somebody went to bed. */
const NIGHT_MS = 120_000;
/** After this time in bed, the night has passed if all sleep. */
const PASSES_MS = 12_000;

/** Returns a bed that nobody else needs, preferably one that she has placed. */
function freeBed({ bot, claims, land, company }: Self): Block | undefined {
  // The player needs a bed even if out of sight.
  const people = company.names.filter(
    (name) =>
      name === company.playerName || (company.bodyOf(name) && company.whoIs(name) !== 'companion'),
  );
  const isIn = ({ position }: Entity, bed: Block) =>
    position.distanceTo(bed.position) < TAKEN_DISTANCE;
  const beds = land
    .find(land.types(isBed), SEARCH_STEPS, MAX_BEDS)
    .map((place) => bot.blockAt(place))
    .filter((bed): bed is Block => bed?.getProperties().part !== 'head');
  const free = beds.filter(
    (bed) =>
      String(bed.getProperties().occupied) !== 'true' &&
      !company.others.some(([, body]) => isIn(body, bed)),
  );
  const awake = people.filter((name) => {
    const body = company.bodyOf(name);
    return !body || !beds.some((bed) => isIn(body, bed));
  });
  if (free.length <= awake.length) return undefined;
  return free.find(({ position }) => claims.isHers(position)) ?? free[awake.length];
}

/** Where she has placed the bed that she carries. */
const carriedBeds = new WeakMap<Self, Vec3>();

/** When she last got up after a night. */
const upSince = new WeakMap<Self, number>();

/** Goes to bed, and sleeps until she wakes or `isOver`. Takes her own bed along again. */
export async function sleep(
  self: Self,
  signal: AbortSignal,
  isOver: () => boolean = () => false,
): Promise<void> {
  const { bot, kept } = self;
  if (kept.dimension !== 'overworld') {
    throw new Failure('refused', `beds explode in ${DIMENSIONS[kept.dimension]}`);
  }
  // If the player lies down first, this call is interrupted. It starts again in the morning.
  if (Date.now() - (upSince.get(self) ?? 0) < MORNING_MS) return;
  const hands = new Hands(self);
  // After an interruption, return to her own bed.
  let place = carriedBeds.get(self);
  const isNear = place && place.distanceTo(bot.entity.position) < SEARCH_STEPS;
  if (!place || !isNear || !isBed(bot.blockAt(place)?.name ?? '')) {
    if (isOver()) return;
    const bed = freeBed(self);
    if (bed) return lieDown(self, bed, signal, isOver);
    const own = bot.inventory.items().find(({ name }) => isBed(name));
    if (!own) {
      const what = 'there is no free bed; get one (3 wool and 3 planks)';
      throw new Failure('missing_materials', what);
    }
    // Note the place first: an interruption may come when the bed is already there.
    place = await hands.putDown(own.name, signal, (spot) => void carriedBeds.set(self, spot));
  }
  const block = bot.blockAt(place);
  const names = block ? [block.name] : [];
  try {
    if (block && !isOver()) await lieDown(self, block, signal, isOver);
  } finally {
    if (!signal.aborted) {
      await hands.dig(place, signal);
      // Another bed may stand here later.
      carriedBeds.delete(self);
      await pickUp(self, { signal, names });
    }
  }
}

async function lieDown(
  self: Self,
  bed: Block,
  signal: AbortSignal,
  isOver: () => boolean,
): Promise<void> {
  const { bot, legs } = self;
  await legs.near(bed.position, 2, { signal, withinMs: WALK_MS });
  try {
    await bot.sleep(bed);
  } catch (error) {
    throw new Failure('refused', (error as Error).message.replace(/^.*?: /, ''));
  }
  try {
    while (bot.isSleeping && !isOver()) await pause(250, signal);
    // Something may have woken her at night. The game reports the time once a second.
    for (let ms = 0; !bot.time.isDay && ms < TIME_MS; ms += 250) await pause(250);
    if (bot.time.isDay) upSince.set(self, Date.now());
  } finally {
    if (bot.isSleeping) await getUp(bot);
  }
}

/** Leaves the bed and waits until the game confirms it. Until then, she can't lie down again. */
async function getUp(bot: Bot): Promise<void> {
  await bot.wake().catch(() => {});
  for (let ms = 0; bot.isSleeping && ms < GET_UP_MS; ms += GET_UP_MS / 10) {
    await pause(GET_UP_MS / 10);
  }
}

interface Deps {
  self: Self;
  senses: Senses;
  errands: Errands;
  /** Leaves the world briefly, so that the night can pass without her. */
  stepOut: () => void;
}

/** Goes to bed when the player does: a night passes only if everybody sleeps. */
export function sleepWithPlayer({ self, senses, errands, stepOut }: Deps): void {
  const { bot, company, kept, places } = self;
  const { playerLabel, playerName } = company;
  const inBed = new Set<string>();
  const isPlayerInBed = () => playerName !== undefined && inBed.has(playerName);
  const isGuestUp = (name: string) => company.whoIs(name) === 'stranger' && !inBed.has(name);
  let askedAt = 0;
  /** Whether the player is in bed, but the night doesn't pass because of guests. */
  let isHeldUp = false;
  /** Whether she has no bed, and leaves the world once all others sleep. */
  let isLeaving = false;

  const goToBed = () => {
    let isCalledAway = false;
    const isOver = () => !isPlayerInBed() || (isCalledAway && isHeldUp);
    return async (signal: AbortSignal) => {
      try {
        await pause(LIE_DOWN_MS, signal);
        const isTooLate = isOver();
        // This also packs up the bed that she has left when she was called.
        await sleep(self, signal, isOver);
        if (isTooLate) return;
        const end = bot.time.isDay ? 'It is morning' : 'You are up again, but it is still night';
        senses.noticed(`${playerLabel} went to bed and so did you. ${end}.`, 'later');
      } catch (error) {
        isCalledAway = signal.aborted;
        signal.throwIfAborted();
        if (!(error instanceof Failure)) throw error;
        const what = `${playerLabel} went to bed, and you had none (${error.message})`;
        senses.noticed(`${what}.`, 'later');
        isLeaving = Date.now() - kept.steppedOutAt > NIGHT_MS;
        leaveOnceAllSleep();
      }
    };
  };
  const leaveOnceAllSleep = () => {
    if (!isLeaving || !isPlayerInBed() || company.others.some(([name]) => isGuestUp(name))) return;
    isLeaving = false;
    kept.steppedOutAt = Date.now();
    const why = 'since the night passes only when all sleep';
    senses.noticed(`You left the world for a moment, ${why}.`, 'later');
    stepOut();
  };
  const lookAtNight = () => {
    const guests = company.names.filter(isGuestUp).map((name) => company.call(name));
    isHeldUp = isPlayerInBed() && guests.length > 0;
    if (!isHeldUp) return;
    const why = `you didn't see ${guests.join(' or ')} go to bed`;
    const what = `${playerLabel} is in bed, but the night passes only when all sleep, and ${why}`;
    senses.noticed(`${what}.`, 'soon', 'Tell them, in one short line.');
  };

  bot.on('entitySleep', ({ username, position }) => {
    if (username === undefined) return;
    inBed.add(username);
    leaveOnceAllSleep();
    if (username !== playerName || Date.now() - askedAt < NIGHT_MS) return;
    askedAt = Date.now();
    isHeldUp = false;
    places.name(`${playerLabel}'s bed`, position);
    setTimeout(lookAtNight, PASSES_MS).unref();
    if (!bot.isSleeping) errands.add(goToBed());
  });
  bot.on('entityWake', ({ username = '' }) => {
    inBed.delete(username);
    if (username !== playerName) return;
    askedAt = 0;
    isLeaving = false;
  });
  bot.on('playerLeft', ({ username }) => {
    inBed.delete(username);
    leaveOnceAllSleep();
  });
}
