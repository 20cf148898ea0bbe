import type { Bot } from 'mineflayer';
import { Failure, type Sight, type Tool } from '../../body';
import type { Work } from '../build/works';
import { dimensionOf } from '../land/dimension';
import { encodeJpeg, Vec3 } from '../libraries';
import type { Self } from '../self';
import { distanceFrom, sees } from '../sight';
import type { Stance } from '../stance';
import { figureOf } from './figures';
import { HEIGHT, Picture, SLOPE, WIDTH } from './picture';
import type { BlockAppearance } from './shapes';
import { skyOf } from './sky';
import { Surroundings } from './surroundings';
import { wordsFor } from './wordsFor';

const EYES = 1.62;
const NEAR = 24;
const STEP_BACK_MS = 12_000;
const STEEP = new Map([
  ['up', 1],
  ['down', -1],
]);
const POINTS = [
  'north',
  'north-west',
  'west',
  'south-west',
  'south',
  'south-east',
  'east',
  'north-east',
];

/** The appearance of blocks by their state number, which is fixed for a world. */
const LOOKS = new WeakMap<Bot, (BlockAppearance | undefined)[]>();

interface Direction {
  yaw: number;
  pitch: number;
}

/** Draws what she sees in this direction. */
export async function lookTo(self: Self, { yaw, pitch }: Direction): Promise<Sight> {
  const { bot, company } = self;
  const looks = LOOKS.get(bot) ?? [];
  LOOKS.set(bot, looks);
  const { x, y, z } = bot.entity.position;
  const sky = skyOf(dimensionOf(String(bot.game.dimension)), bot.time.timeOfDay, bot.isRaining);
  const others = Object.values(bot.entities).filter((one) => one !== bot.entity);
  const figures = others.flatMap((one) => figureOf(one, (name) => company.call(name)) ?? []);
  const land = new Surroundings(bot, looks);
  const picture = new Picture(land, sky, figures, { x, y: y + EYES, z, yaw, pitch });
  const jpeg = await encodeJpeg({ data: picture.pixels, width: WIDTH, height: HEIGHT });
  const eighth = Math.round((yaw / Math.PI) * 4);
  return {
    text: `You look ${POINTS[((eighth % 8) + 8) % 8]}: ${wordsFor(picture.seen)}.`,
    picture: { media_type: 'image/jpeg', data: jpeg.toString('base64') },
  };
}

const ahead = ({ entity: { yaw, pitch } }: Bot): Direction => ({ yaw, pitch });

/** Returns the direction to a place. Use `isFlat` if its height is unknown. */
function towards({ entity }: Bot, at: Vec3, isFlat = false): Direction {
  const { x, y, z } = at.minus(entity.position.offset(0, EYES, 0));
  const distance = Math.hypot(x, z);
  return { yaw: Math.atan2(-x, -z), pitch: isFlat ? 0 : Math.atan2(y, distance) };
}

/** Draws what she sees for each thought: the player if near, otherwise what is ahead. */
export function glance(self: Self): Promise<Sight> {
  const { bot, company } = self;
  const { player } = company;
  const isNear = player && distanceFrom(bot, player) < NEAR && sees(bot, player);
  return lookTo(self, isNear ? towards(bot, player.position.offset(0, 1, 0)) : ahead(bot));
}

/** Steps back until a whole building fits into the picture. Returns its middle. */
async function stepBack(self: Self, work: Work, signal: AbortSignal): Promise<Vec3> {
  const { bot, legs } = self;
  const { width, depth, cells } = work.plan;
  const height = Math.max(...cells.map(({ y }) => y)) + 1;
  const corner = new Vec3(...work.corner);
  const middle = corner.offset(width / 2, height / 2, depth / 2);
  const distance = Math.max(height, (width * HEIGHT) / WIDTH) / 2 / SLOPE + depth / 2 + 2;
  const { x, z } = bot.entity.position.minus(middle);
  const isInFront = Math.abs(z) > Math.abs(x);
  if (isInFront && Math.hypot(x, z) >= distance) return middle;
  const spot = { x: middle.x, z: middle.z + (z < 0 ? -distance : distance) };
  await legs.near(spot, 1, { signal, withinMs: STEP_BACK_MS }).catch((error) => {
    if (!(error instanceof Failure)) throw error;
  });
  return middle;
}

/** Shows her the world as a picture. */
export const lookTool = (self: Self, stance: Stance): Tool => ({
  name: 'look',
  kind: 'question',
  description:
    'See the world around you as a picture, when words are not enough: how a building looks, where it is still missing something, or which way leads on. It is drawn simply, so clothes and patterns may look different to the player.',
  input: {
    at: {
      type: 'string',
      description: 'e.g. a name, "the house", "north", "up"; ahead if left out',
    },
  },
  async run({ at }, signal) {
    const { bot, kept, places, legs } = self;
    const words = String(at ?? '').trim();
    const pitch = STEEP.get(words.toLowerCase());
    const spot = words && pitch === undefined ? places.locate(words) : undefined;
    const work = spot?.who === undefined && spot && kept.works.near(spot.at);
    const middle =
      work && !stance.isBusy && (await stance.pauseFor(() => stepBack(self, work, signal)));
    const there = middle || spot?.at.offset(0, spot.isFlat ? 0 : 1, 0);
    const goal = there && towards(bot, there, spot?.isFlat);
    const direction = goal ?? { ...ahead(bot), ...(pitch !== undefined && { pitch }) };
    const isStanding = !legs.isReflexRunning && !bot.pathfinder.isMoving() && !bot.targetDigBlock;
    if (isStanding && !bot.isSleeping) await bot.look(direction.yaw, direction.pitch, true);
    return lookTo(self, direction);
  },
});
