import type { Entity } from 'prismarine-entity';
import { loggerFor } from '../../main/service/log';
import type { Senses } from '../body';
import { kindOf } from './creatures';
import { BADLY_HURT, fightable, REACH, strike } from './fight';
import { plain } from './land/blocks';
import { walk } from './legs/walk';
import type { Goal } from './libraries';
import type { Self } from './self';
import { distanceFrom } from './sight';

const BEAT_MS = 250;
const REST_MS = 3000;
const FIGHT_MS = 12_000;
const FLIGHT_MS = 6000;
const SAFE_STEPS = 14;
/** How much health she must lose in one fight to mention it. */
const NOTABLE_DAMAGE = 6;
const HUNGRY = 14;
const STARVING = 6;
const HEALTH_TO_RESTORE = 14;
const FULL = 20;
const SHORT_OF_BREATH = 6;
const REPEAT_AFTER_MS = 240_000;

/** The monsters that she runs from. */
const UNBEATABLE = /^(creeper|warden|ravager)$/;
const BAD_FOOD = /rotten|poison|spider|puffer|golden|chorus|suspicious|chicken$/;
const HOT = /^(lava|flowing_lava|fire|soul_fire)$/;

const log = loggerFor('reflex');

/** Keeps her alive without asking the model. Her other activities continue afterwards. */
export class Reflexes {
  private readonly timer: NodeJS.Timeout;
  private readonly ended = new AbortController();
  private isActing = false;
  private restUntil = 0;
  private hurtReportedAt = 0;
  private hungerReportedAt = 0;

  constructor(
    private readonly self: Self,
    private readonly senses: Senses,
  ) {
    this.timer = setInterval(() => void this.beat(), BEAT_MS);
  }

  end(): void {
    clearInterval(this.timer);
    this.ended.abort();
  }

  /** Never rejects. */
  private async beat(): Promise<void> {
    const { bot, legs } = this.self;
    if (this.isActing || legs.isReflexRunning || !bot.entity || bot.health <= 0 || bot.isSleeping)
      return;
    this.isActing = true;
    try {
      await this.react();
    } catch (error) {
      if (!this.ended.signal.aborted) log.warn(String((error as Error).stack));
    } finally {
      this.isActing = false;
    }
  }

  private async react(): Promise<void> {
    const { self } = this;
    const { bot, creatures } = self;
    const here = bot.blockAt(bot.entity.position, false);
    if (here && HOT.test(here.name)) return this.run('out of the fire', () => this.leaveFire());
    if (bot.oxygenLevel < SHORT_OF_BREATH && this.isUnderWater) {
      return this.run('for air', () => this.surface());
    }
    this.swim();
    const isBadlyHurt = bot.health <= BADLY_HURT;
    const [threat] = isBadlyHurt ? creatures.threats : fightable(self);
    if (threat) {
      // Defend her without a pause if she is badly hurt.
      if (Date.now() > this.restUntil || isBadlyHurt) await this.defend(threat);
      return;
    }
    const isBusy = bot.targetDigBlock || bot.currentWindow;
    if (!isBusy && (bot.food <= HUNGRY || (bot.health < HEALTH_TO_RESTORE && bot.food < FULL)))
      await this.eat();
  }

  private run(name: string, reflex: () => Promise<void>): Promise<void> {
    log.info(name);
    return this.self.legs.runReflex(reflex);
  }

  private async defend(foe: Entity): Promise<void> {
    const { self, senses } = this;
    const { bot, creatures } = self;
    const { signal } = this.ended;
    const name = plain(kindOf(foe));
    const before = bot.health;
    let hasRun = before <= BADLY_HURT || UNBEATABLE.test(name);
    await this.run(`${hasRun ? 'run from' : 'fight'} ${name}`, async () => {
      const options = { signal, withinMs: FIGHT_MS };
      const hasWon = !hasRun && (await strike(self, () => fightable(self), options));
      // Ignore for a while what she can't reach.
      if (!hasWon && distanceFrom(bot, foe) > REACH) this.restUntil = Date.now() + REST_MS;
      hasRun ||= bot.health <= BADLY_HURT;
      if (hasRun && bot.health > 0) await this.flee();
    });
    const isNothing = !hasRun && !creatures.isDead(foe) && bot.health >= before;
    if (bot.health <= 0 || isNothing) return;
    const outcome = hasRun
      ? `You ran from a ${name}.`
      : creatures.isDead(foe)
        ? `A ${name} came, and you killed it.`
        : `You fought a ${name}, which is ${creatures.isAlive(foe) ? 'still around' : 'gone now'}.`;
    const isHurt = before - bot.health >= NOTABLE_DAMAGE || bot.health <= BADLY_HURT;
    const isNews = Date.now() - this.hurtReportedAt > REPEAT_AFTER_MS;
    if (isHurt && isNews) this.hurtReportedAt = Date.now();
    senses.noticed(
      isHurt ? `${outcome} You are badly hurt.` : outcome,
      isHurt && isNews ? 'soon' : 'later',
    );
  }

  /** Runs away from all enemies, as far as she gets in a few seconds. */
  private async flee(): Promise<void> {
    const foes = this.self.creatures.threats.map(({ position }) => position.clone());
    const far = ({ x, z }: { x: number; z: number }) =>
      Math.min(...foes.map((foe) => Math.hypot(x - foe.x, z - foe.z)));
    if (foes.length === 0) return;
    await this.walk(
      { heuristic: (step) => SAFE_STEPS - far(step), isEnd: (step) => far(step) > SAFE_STEPS },
      FLIGHT_MS,
    );
  }

  private async leaveFire(): Promise<void> {
    const { bot, legs } = this.self;
    bot.setControlState('jump', true);
    const isHot = (x: number, y: number, z: number) =>
      HOT.test(
        legs.moves.walk.getBlock(bot.entity.position.clone().set(x, y, z), 0, 0, 0).name ?? '',
      );
    await this.walk({ heuristic: () => 0, isEnd: ({ x, y, z }) => !isHot(x, y, z) }, FLIGHT_MS);
  }

  private async walk(goal: Pick<Goal, 'heuristic' | 'isEnd'>, withinMs: number): Promise<void> {
    const { bot, legs } = this.self;
    const fullGoal = { ...goal, hasChanged: () => false, isValid: () => true };
    const options = { moves: legs.moves.walk, signal: this.ended.signal, withinMs };
    // Any distance helps, and the next beat checks again.
    await walk(bot, fullGoal, options).catch(() => {});
  }

  private get isUnderWater(): boolean {
    const { bot } = this.self;
    return bot.blockAt(bot.entity.position.offset(0, 1.62, 0), false)?.name === 'water';
  }

  private async surface(): Promise<void> {
    const { bot } = this.self;
    const until = Date.now() + FLIGHT_MS;
    bot.setControlState('jump', true);
    while (this.isUnderWater && Date.now() < until) await bot.waitForTicks(2);
  }

  /** Keeps her at the surface while she isn't going anywhere. */
  private swim(): void {
    const { bot } = this.self;
    const isSwimming =
      (bot.entity as { isInWater?: boolean }).isInWater && !bot.pathfinder.isMoving();
    if (isSwimming) bot.setControlState('jump', true);
    else if (!bot.pathfinder.goal && bot.getControlState('jump'))
      bot.setControlState('jump', false);
  }

  private async eat(): Promise<void> {
    const { bot } = this.self;
    const { foodsByName } = bot.registry;
    const [food] = bot.inventory
      .items()
      .filter(
        ({ name }) => foodsByName[name] && (!BAD_FOOD.test(name) || name === 'cooked_chicken'),
      )
      .sort(
        (a, b) => (foodsByName[b.name]?.foodPoints ?? 0) - (foodsByName[a.name]?.foodPoints ?? 0),
      );
    if (food) {
      await this.run(`eat ${food.name}`, async () => {
        await bot.equip(food, 'hand');
        await bot.consume();
      });
      this.senses.noticed(`You ate some ${plain(food.name)}.`, 'later');
    } else if (bot.food <= STARVING && Date.now() - this.hungerReportedAt > REPEAT_AFTER_MS) {
      this.hungerReportedAt = Date.now();
      this.senses.noticed('You are hungry, and have nothing to eat.', 'soon');
    }
  }
}
