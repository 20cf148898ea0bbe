import { z } from 'zod';
import type { WorldState } from '#shared/ipc/games/bots';
import { errorName, loggerFor } from '../../service/log';
import { request } from '../../service/request';

const log = loggerFor('kez/stardew');

/** While a page shows the farm, or waits for it. */
const OFTEN_MS = 3000;
const SELDOM_MS = 30_000;
const HELLO_MS = 1200;
/** Looking for the game takes a moment. */
const LOOKS_PER_SEARCH = 10;
/** What our mod speaks. */
const PROTOCOL = 1;

const HelloSchema = z.object({
  protocol: z.int(),
  save: z.object({
    loaded: z.boolean(),
    farmName: z.string().optional(),
    uniqueId: z.string().default(''),
    day: z.int().default(0),
    season: z.string().default(''),
    year: z.int().default(1),
    isHost: z.boolean().default(true),
  }),
});

interface OpenFarm {
  kind: 'open';
  farmName: string;
  uniqueId: string;
  day: number;
  season: string;
  year: number;
  port: number;
  /** The user plays on a farm of their own. */
  isHost: boolean;
  lastSeenAt: number;
  label: string;
}
type FarmState =
  { kind: 'not_installed' | 'closed' } | { kind: 'game_running_no_save'; port: number } | OpenFarm;

/** What our mod in the running game tells of itself; null where it doesn't answer. */
export async function probeHello(port: number, timeoutMs = HELLO_MS): Promise<unknown> {
  const url = `http://localhost:${port}/hello`;
  const answer = await request(url, { timeoutMs }).catch(() => null);
  return answer?.ok ? (answer.json ?? null) : null;
}

export function stateFromHello(told: unknown, port: number, now: number): FarmState {
  const { data: hello } = HelloSchema.safeParse(told);
  if (!hello) return { kind: 'closed' };
  if (hello.protocol !== PROTOCOL) {
    const difference = `mod protocol ${hello.protocol} does not match ${PROTOCOL}`;
    log.warn(`${difference}; treating the farm as closed`);
    return { kind: 'closed' };
  }
  const { loaded, farmName: name, ...save } = hello.save;
  if (!loaded) return { kind: 'game_running_no_save', port };
  const farmName = name?.trim() || 'Unnamed';
  const label = `${farmName} Farm, ${save.season} ${save.day}`;
  return { kind: 'open', farmName, ...save, port, lastSeenAt: now, label };
}

/** What makes a state news. */
function gistOf(state: FarmState): string {
  if (state.kind !== 'open') return state.kind;
  const { uniqueId, day, season, farmName, port, isHost } = state;
  return JSON.stringify([uniqueId, day, season, farmName, port, isHost]);
}

/** Knows which farm is open, by asking our mod in the game. */
export class StardewWatcher {
  private state: FarmState = { kind: 'closed' };
  private port: number | null = null;
  private looks = 0;
  private hasMissed = false;
  private isAwaited = false;
  private isStarted = false;
  private timer: NodeJS.Timeout | undefined;
  private looking: Promise<FarmState> | undefined;
  private onUpdate: (state: WorldState) => void = () => {};

  /** `findPort` says where the mod listens, if it is in the game at all. */
  constructor(private readonly findPort: () => Promise<number | null>) {}

  start(onUpdate: (state: WorldState) => void): void {
    this.onUpdate = onUpdate;
    this.isStarted = true;
    this.lookLater();
  }

  stop(): void {
    this.isStarted = false;
    clearTimeout(this.timer);
    this.onUpdate = () => {};
  }

  lookOften(often: boolean): void {
    this.isAwaited = often;
    if (often) void this.look(true);
  }

  latest(): FarmState {
    return this.state;
  }

  tagged(): WorldState {
    return { game: 'stardew', ...this.state };
  }

  async checkNow(): Promise<WorldState> {
    await this.look(true);
    return this.tagged();
  }

  private look(isForced: boolean): Promise<FarmState> {
    this.looking ??= this.find(isForced)
      .then((state) => this.keep(state))
      .finally(() => {
        this.looking = undefined;
        this.lookLater();
      });
    return this.looking;
  }

  /** After a first look nothing wakes where there is no game, unless somebody waits for one. */
  private lookLater(): void {
    clearTimeout(this.timer);
    const isPointless = this.looks > 0 && this.port === null && !this.isAwaited;
    if (!this.isStarted || isPointless) return;
    const ms = this.isAwaited || this.hasMissed ? OFTEN_MS : SELDOM_MS;
    this.timer = setTimeout(() => void this.look(false), ms).unref();
  }

  private async find(isForced: boolean): Promise<FarmState> {
    const isTime = this.isAwaited ? this.looks % LOOKS_PER_SEARCH === 0 : this.looks === 0;
    if (isForced || isTime) {
      this.port = await this.findPort().catch(() => null);
    }
    this.looks++;
    if (this.port === null) return { kind: 'not_installed' };
    const hello = await probeHello(this.port);
    if (hello === null && this.state.kind === 'open' && !this.hasMissed) {
      this.hasMissed = true;
      return this.state;
    }
    this.hasMissed = false;
    return hello === null ? { kind: 'closed' } : stateFromHello(hello, this.port, Date.now());
  }

  private keep(state: FarmState): FarmState {
    const isNews = gistOf(state) !== gistOf(this.state);
    this.state = state;
    if (!isNews) return state;
    try {
      this.onUpdate(this.tagged());
    } catch (error) {
      log.warn(`the farm's news went nowhere: ${errorName(error)}`);
    }
    return state;
  }
}
