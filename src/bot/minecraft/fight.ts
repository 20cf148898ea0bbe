import type { Entity } from 'prismarine-entity';
import { pause } from '../../main/service/pause';
import { Failure } from '../body';
import { isTame } from './creatures';
import { goals, Vec3 } from './libraries';
import type { Self } from './self';
import { distanceFrom } from './sight';

const BEAT_MS = 50;
/** The time after which a blow has its full force. */
const BLOW_MS = 630;
export const REACH = 3.4;
/** Most enemies can't reach her from this distance. */
const SAFE_DISTANCE = 2.6;
const CHASE_DISTANCE = 4;
export const BADLY_HURT = 6;
/** How long she tries to get to a threat. Then she ignores it for a while. */
const APPROACH_MS = 5000;
const IGNORE_MS = 30_000;

const MATERIALS = ['netherite', 'diamond', 'iron', 'copper', 'stone', 'golden', 'wooden'];
const WEAPONS = [
  ...MATERIALS.flatMap((material) => [`${material}_sword`, `${material}_axe`]),
  ...MATERIALS.map((material) => `${material}_pickaxe`),
];

/** How long she has tried to get to each threat. It may go out of sight again and again. */
const approaches = new WeakMap<Entity, number>();
/** Until when she ignores threats that she couldn't get to, such as one on a cliff. */
const ignoredUntil = new WeakMap<Entity, number>();

/** The threats that she can fight. */
export const fightable = ({ bot, creatures }: Self): Entity[] =>
  creatures.threats.filter(
    (one) => distanceFrom(bot, one) < REACH || Date.now() > (ignoredUntil.get(one) ?? 0),
  );

/** Equips the best weapon. */
export async function arm({ bot }: Self): Promise<void> {
  const items = bot.inventory.items();
  const weapon = WEAPONS.map((name) => items.find((item) => item.name === name)).find(Boolean);
  if (weapon && bot.heldItem?.name !== weapon.name) await bot.equip(weapon, 'hand').catch(() => {});
}

interface FightOptions {
  signal: AbortSignal;
  withinMs?: number;
}

/**
 * Fights a creature. Returns whether it is dead, and `false` if it escaped or she is badly hurt.
 */
export async function fight(self: Self, foe: Entity, options: FightOptions): Promise<boolean> {
  const { bot, creatures, legs } = self;
  const { signal } = options;
  // Get out of a hole or a house first: she can only chase a creature over open ground.
  if (bot.health > BADLY_HURT && distanceFrom(bot, foe) > CHASE_DISTANCE) {
    const walk = { signal, withinMs: APPROACH_MS, approach: true };
    await legs.near(foe.position, CHASE_DISTANCE, walk).catch((error) => {
      if (!(error instanceof Failure)) throw error;
    });
  }
  // A creature may also leave her sight.
  return (
    (await strike(self, () => (creatures.isAlive(foe) ? [foe] : []), options)) &&
    creatures.isDead(foe)
  );
}

/**
 * Fights the nearest enemies until none are left. She strikes from a distance and steps back
 * between blows.
 */
export async function strike(
  self: Self,
  foes: () => Entity[],
  options: FightOptions,
): Promise<boolean> {
  const { bot, legs } = self;
  const { signal, withinMs = 25_000 } = options;
  const until = Date.now() + withinMs;
  const isReflex = legs.isReflexRunning;
  let struck = 0;
  /** The enemies that she has hit. Monsters then turn to her, and leave the player alone. */
  const drawn = new Set<Entity>();
  let chased: Entity | undefined;
  const chase = (foe: Entity | undefined) => {
    if (foe === chased) return;
    chased = foe;
    if (foe) bot.pathfinder.setMovements(legs.moves.walk);
    bot.pathfinder.setGoal(foe ? new goals.GoalFollow(foe, 2) : null, true);
    if (!foe) bot.clearControlStates();
  };
  await arm(self);
  try {
    for (let all = foes(); all[0]; all = foes()) {
      // While an enemy is right beside her, fight only those in reach.
      const isPressed = distanceFrom(bot, all[0]) < SAFE_DISTANCE;
      const inReach = all.filter((one) => distanceFrom(bot, one) < REACH);
      const foe = (isPressed ? inReach : all).find((one) => !drawn.has(one)) ?? all[0];
      if (!isReflex && legs.isReflexRunning) {
        chased = undefined;
        await legs.untilFree(signal);
      }
      signal.throwIfAborted();
      if (Date.now() > until || bot.health <= BADLY_HURT) return false;
      const distance = distanceFrom(bot, foe);
      const approach = distance < REACH ? 0 : (approaches.get(foe) ?? 0) + BEAT_MS;
      approaches.set(foe, approach % APPROACH_MS);
      if (isReflex && approach >= APPROACH_MS) {
        ignoredUntil.set(foe, Date.now() + IGNORE_MS);
        continue;
      }
      chase(distance > CHASE_DISTANCE ? foe : undefined);
      if (!chased) {
        await bot.lookAt(foe.position.offset(0, (foe.height || 1.6) * 0.7, 0), true);
        if (distance < REACH && Date.now() - struck > BLOW_MS) {
          struck = Date.now();
          bot.attack(foe);
          drawn.add(foe);
        }
        // In self-defence, no creature flees: a provoked wolf fights back.
        const flees = isTame(foe) && !isReflex;
        const retreats = isPressed && !flees && canStepBack(self, foe);
        bot.setControlState('back', retreats);
        bot.setControlState('forward', !retreats && distance > (flees ? 1.5 : 3.1));
      }
      await pause(BEAT_MS, signal);
    }
    return true;
  } finally {
    bot.pathfinder.setGoal(null);
    bot.clearControlStates();
  }
}

/** Whether the ground behind her is safe. */
function canStepBack({ bot }: Self, { position }: Entity): boolean {
  const { x, y, z } = bot.entity.position;
  const away = new Vec3(x - position.x, 0, z - position.z);
  const behind = away.scaled(1 / (away.norm() || 1)).offset(x, y, z);
  const at = (up: number) => bot.blockAt(behind.offset(0, up, 0), false);
  const isGround = at(-1)?.boundingBox === 'block' || at(-2)?.boundingBox === 'block';
  const isHot = [0, -1, -2].some((up) => /lava|fire|magma/.test(at(up)?.name ?? ''));
  return at(0)?.boundingBox === 'empty' && at(1)?.boundingBox === 'empty' && isGround && !isHot;
}
