import { z } from 'zod';
import type { WorldState } from '#shared/ipc/games/bots';
import { errorName, loggerFor } from '../../service/log';
import { request } from '../../service/request';

const log = loggerFor('kez/stardew');

/** How often to look while a page shows the farm or waits for it. */
const OFTEN_MS = 3000;
const SELDOM_MS = 30_000;
const HELLO_MS = 1200;
/** Search for the game's folder only at every tenth look, because it is slow. */
const LOOKS_PER_SEARCH = 10;
/** The version of our mod's protocol. */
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
  /** Whether the farm is the user's own. */
  isHost: boolean;
  lastSeenAt: number;
  label: string;
}
type FarmState =
  { kind: 'not_installed' | 'closed' } | { kind: 'game_running_no_save'; port: number } | OpenFarm;

/** Asks our mod in the running game for its status. Returns `null` without an answer. */
export async function probeHello(port: number, timeoutMs = HELLO_MS): Promise<unknown> {
  const url = `http://localhost:${port}/hello`;
  const answer = await request(url, { timeoutMs }).catch(() => null);
  return answer?.ok ? (answer.json ?? null) : null;
}

export function stateFromHello(raw: unknown, port: number, now: number): FarmState {
  const { data: hello } = HelloSchema.safeParse(raw);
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

/** Returns the parts of a state whose changes are reported. */
function keyOf(state: FarmState): string {
  if (state.kind !== 'open') return state.kind;
  const { uniqueId, day, season, farmName, port, isHost } = state;
  return JSON.stringify([uniqueId, day, season, farmName, port, isHost]);
}

/** Watches for an open farm by asking our mod in the game. */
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

  /** `findPort` returns the mod's port, or `null` if it isn't installed. */
  constructor(private readonly findPort: () => Promise<number | null>) {}

  start(onUpdate: (state: WorldState) => void): void {
    this.onUpdate = onUpdate;
    this.isStarted = true;
    this.scheduleLook();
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
    this.looking ??= this.findFarm(isForced)
      .then((state) => this.update(state))
      .finally(() => {
        this.looking = undefined;
        this.scheduleLook();
      });
    return this.looking;
  }

  /**
   * Schedules the next look. Without the game, nothing runs after the first one, unless a page
   * waits.
   */
  private scheduleLook(): void {
    clearTimeout(this.timer);
    const isUnneeded = this.looks > 0 && this.port === null && !this.isAwaited;
    if (!this.isStarted || isUnneeded) return;
    const ms = this.isAwaited || this.hasMissed ? OFTEN_MS : SELDOM_MS;
    this.timer = setTimeout(() => void this.look(false), ms).unref();
  }

  private async findFarm(isForced: boolean): Promise<FarmState> {
    const isSearchDue = this.isAwaited ? this.looks % LOOKS_PER_SEARCH === 0 : this.looks === 0;
    if (isForced || isSearchDue) {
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

  private update(state: FarmState): FarmState {
    const hasChanged = keyOf(state) !== keyOf(this.state);
    this.state = state;
    if (!hasChanged) return state;
    try {
      this.onUpdate(this.tagged());
    } catch (error) {
      log.warn(`the farm's news went nowhere: ${errorName(error)}`);
    }
    return state;
  }
}
