import type { Bot } from 'mineflayer';
import { pause } from '../../main/service/pause';
import type { Arrival, Sight, Tool } from '../body';
import { listen, say } from './chat';
import { Company } from './company';
import { Creatures } from './creatures';
import { snapshotOf } from './dashboard';
import { Errands } from './errands';
import { glance, lookTool } from './eyes/lookTo';
import { takeGifts } from './gifts';
import { handTools } from './hands/tools';
import type { Kept } from './kept';
import { Claims } from './land/claims';
import { dimensionOf } from './land/dimension';
import { Land } from './land/land';
import { Landmarks } from './land/landmarks';
import { Places } from './land/places';
import { appearBeside } from './legs/appear';
import { Legs } from './legs/legs';
import { handleDeaths } from './lives';
import { Reflexes } from './reflexes';
import { sceneOf } from './scene';
import type { Self } from './self';
import { reportSurroundings } from './senses';
import { sleepWithPlayer } from './sleep';
import { Stance } from './stance';
import { tools } from './tools';

const APPEAR_MS = 2000;

/** The tools of each part of her body. */
const TOOLS: readonly ((self: Self, stance: Stance) => Tool[])[] = [tools, handTools];

interface Deps {
  bot: Bot;
  arrival: Arrival;
  kept: Kept;
  /** Leaves the world, to join again shortly after. */
  stepOut: () => void;
}

/** Her body in a world, from joining until the connection ends. */
export class WorldBody {
  readonly self: Self;
  readonly tools: ReadonlyMap<string, Tool>;
  private readonly stance: Stance;
  private readonly errands = new Errands();
  private readonly parts: { end(): void }[];

  constructor({ bot, arrival, kept, stepOut }: Deps) {
    const { init, senses } = arrival;
    kept.enter(dimensionOf(String(bot.game.dimension)));
    const company = new Company(bot, init, kept);
    const land = new Land(bot);
    const claims = new Claims(bot, land, kept.blocks, kept.works);
    const landmarks = new Landmarks(bot, land, claims);
    const creatures = new Creatures(bot, company);
    const self: Self = {
      bot,
      company,
      creatures,
      land,
      claims,
      landmarks,
      places: new Places(kept.places, () => bot.entity.position, company, landmarks, creatures),
      legs: new Legs(bot, claims),
      kept,
      progress: () => '',
    };
    this.self = self;
    this.stance = new Stance(self, this.errands, senses);
    const reflexes = new Reflexes(self, senses);
    this.parts = [
      this.stance,
      reflexes,
      reportSurroundings(self, senses),
      { end: () => land.stop() },
    ];
    // The game also reports a change of dimension this way.
    bot.on('game', () => {
      if (!kept.enter(dimensionOf(String(bot.game.dimension)))) return;
      company.lastSeen = undefined;
      landmarks.forget();
      if (this.stance.isStaying) this.stance.stayNear();
    });
    handleDeaths({ self, senses, errands: this.errands });
    takeGifts({ self, senses, errands: this.errands });
    sleepWithPlayer({ self, senses, errands: this.errands, stepOut });
    listen({
      bot,
      company,
      places: self.places,
      senses,
      onSpeech: (name) => void this.stance.lookAt(name),
    });
    const able = TOOLS.flatMap((table) => table(self, this.stance));
    if (init.visionMode !== 'off') able.push(lookTool(self, this.stance));
    this.tools = new Map(able.map((tool) => [tool.name, tool]));
  }

  /** Runs a tool. A deed controls her whole body while it runs. */
  async use(
    name: string,
    input: Record<string, unknown>,
    signal: AbortSignal,
  ): Promise<string | Sight> {
    const tool = this.tools.get(name);
    if (!tool) throw new Error(`no tool ${name}`);
    if (tool.kind !== 'deed') return tool.run(input, signal);
    const { self, stance, errands } = this;
    const halt = () => self.legs.halt();
    signal.addEventListener('abort', halt);
    try {
      return await stance.pauseFor(() =>
        errands.interleave(
          async (signal) => {
            self.progress = () => '';
            await self.legs.untilFree(signal);
            await self.land.read(signal);
            return tool.run(input, signal);
          },
          signal,
          tool.isUrgent,
        ),
      );
    } finally {
      self.progress = () => '';
      signal.removeEventListener('abort', halt);
    }
  }

  scene = (isForGuests = false): string => sceneOf(this.self, this.stance.words, isForGuests);
  say = (line: string, whisperTo?: string): void => say(this.self.bot, line, whisperTo);
  dashboard = () => ({
    ...snapshotOf(this.self),
    ...(this.stance.isFollowing && { activity: 'following' }),
  });
  glance = () => glance(this.self);

  stand = (isPaused?: boolean) => this.stance.stand(isPaused);

  get isWaiting(): boolean {
    return this.stance.isStaying;
  }

  get isAlone(): boolean {
    return this.self.company.isAway;
  }

  hasGuests(name?: string): boolean {
    return this.self.company.hasGuests(name);
  }

  /** Joins the player if the game has put her elsewhere. */
  async arrive(signal: AbortSignal): Promise<void> {
    const { company, land } = this.self;
    const name = company.playerName;
    // The land and the people nearby arrive a moment after she does.
    const isReady = () => land.isKnown && company.player !== undefined;
    for (let ms = 0; ms < APPEAR_MS && !isReady(); ms += 100) await pause(100, signal);
    if (name !== undefined && !company.player) await appearBeside(this.self, name, signal);
  }

  end(): void {
    for (const part of this.parts) part.end();
  }
}
