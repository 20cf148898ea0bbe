import { codeOf } from '#shared/codedError';
import { loggerFor } from '../../service/log';
import type { FromHost } from '../pipe';

const logger = loggerFor('kezlink');

/** Ask a silent host for a sign of life after this time. Without an answer it is ended. */
const ASK_AFTER_MS = 1500;
const SILENCE_MAX_MS = 3000;
/** The system slows down processes that draw nothing. */
const RESTING_SILENCE_MAX_MS = 15_000;
/** After a sleep or a freeze of the program, the host gets more time. */
const GRACE_MS = 15_000;
const STANDSTILL_MS = 2000;

const STABLE_MS = 20_000;
const MAX_RESTARTS = 5;
const RESTART_WINDOW_MS = 10 * 60_000;

/** Returns how long to wait before the next start, after `streak` quick ends in a row. */
export const hostBackoffMs = (streak: number): number =>
  streak <= 0 ? 0 : Math.min(500 * 2 ** (streak - 1), 10_000);

/** A process that shows the room. */
export interface HostProcess {
  /** `undefined` if the process couldn't be started. */
  pid: number | undefined;
  /** Call this when the process has said hello. Otherwise it is ended after a while. */
  markReady: () => void;
  /** Rejects with `HELPER_LATE` if the process doesn't say hello in time. */
  hello: Promise<unknown>;
  exited: Promise<{ code: number | null; signal: string | null }>;
  kill: () => void;
  /** Asks the process to end, and kills it if it doesn't. */
  stop: () => Promise<void>;
}

export type SupervisorEvent =
  | { type: 'spawn'; n: number; pid: number; cause: string }
  | { type: 'spawn-failed'; n: number }
  | { type: 'exit'; n: number; code: number | null; signal: string | null }
  | { type: 'restart'; reason: string; delay: number; streak: number }
  | { type: 'hung'; n: number; gapMs: number }
  | { type: 'gave-up'; reason: string; restarts: number };

interface Deps {
  spawn: () => HostProcess;
  /** Asks the host for a sign of life. */
  ask: (seq: number) => void;
  onEvent: (event: SupervisorEvent) => void;
}

/** Keeps a host running: replaces one that ends or hangs. Gives up after too many restarts. */
export class HostSupervisor {
  private host: HostProcess | null = null;
  private spawnedAt = 0;
  private count = 0;
  private streak = 0;
  private restarts: number[] = [];
  private restart: NodeJS.Timeout | undefined;
  private isRunning = false;

  private check: NodeJS.Timeout | undefined;
  private checkAt = 0;
  /**
   * When the host last sent something, or until when it has extra time; `null` before its hello.
   */
  private heardAt: number | null = null;
  private isResting = false;
  private isAsleep = false;
  private asked = 0;

  constructor(private readonly deps: Deps) {}

  start(): void {
    if (this.isRunning) return;
    this.isRunning = true;
    this.streak = 0;
    this.restarts = [];
    this.spawn('initial');
  }

  /** Stops replacing the host. Returns the one that is still running. */
  stop(): HostProcess | null {
    const { host } = this;
    this.isRunning = false;
    clearTimeout(this.restart);
    this.forgetHost();
    return host;
  }

  private forgetHost(): void {
    this.host = null;
    this.heardAt = null;
    clearTimeout(this.check);
  }

  /** Whether the process that says hello is the current host. */
  acceptHello(pid: number): boolean {
    if (!this.host || this.host.pid !== pid) return false;
    this.host.markReady();
    this.isResting = false;
    this.noteSignal();
    return true;
  }

  /** Notes a sign of life. */
  note(message: FromHost): void {
    if (this.heardAt === null) return;
    if (message.type === 'heartbeat') this.isResting = message.covered || message.paused;
    this.noteSignal();
  }

  suspend(): void {
    this.isAsleep = true;
    clearTimeout(this.check);
  }

  resume(): void {
    this.isAsleep = false;
    if (this.heardAt !== null) this.giveExtraTime();
  }

  /** Ends the host, so that another one replaces it. */
  recycle(why: string): void {
    logger.info(`host ${this.count}: recycle (${why})`);
    this.host?.kill();
  }

  private spawn(cause: string): void {
    const n = ++this.count;
    this.spawnedAt = performance.now();
    let host: HostProcess;
    try {
      host = this.deps.spawn();
    } catch (error) {
      this.onSpawnFailed(n, (error as Error).message);
      return;
    }
    this.host = host;
    if (host.pid !== undefined) {
      logger.info(`host ${n}: spawned ${host.pid} (${cause})`);
      this.deps.onEvent({ type: 'spawn', n, pid: host.pid, cause });
    }
    host.hello.catch((error) => {
      const gapMs = Math.round(performance.now() - this.spawnedAt);
      if (codeOf(error) === 'HELPER_LATE') this.deps.onEvent({ type: 'hung', n, gapMs });
    });
    void host.exited.then(({ code, signal }) => this.onExit(n, host, code, signal));
  }

  private onExit(n: number, host: HostProcess, code: number | null, signal: string | null): void {
    const how = `exit ${code ?? signal}`;
    if (host.pid !== undefined) this.deps.onEvent({ type: 'exit', n, code, signal });
    if (this.host !== host) return;
    this.forgetHost();
    if (host.pid === undefined) {
      this.onSpawnFailed(n, 'no pid');
    } else {
      logger.info(`host ${n}: ${how}`);
      this.scheduleRestart(how);
    }
  }

  private onSpawnFailed(n: number, why: string): void {
    logger.warn(`host ${n}: spawn failed (${why})`);
    this.deps.onEvent({ type: 'spawn-failed', n });
    this.scheduleRestart('spawn-failed');
  }

  private scheduleRestart(reason: string): void {
    const now = performance.now();
    this.restarts = this.restarts.filter((at) => now - at < RESTART_WINDOW_MS);
    const restarts = this.restarts.length;
    if (restarts >= MAX_RESTARTS) {
      logger.warn(`host: giving up after ${restarts} restarts (${reason})`);
      this.stop();
      this.deps.onEvent({ type: 'gave-up', reason, restarts });
      return;
    }
    this.restarts.push(now);
    if (now - this.spawnedAt > STABLE_MS) this.streak = 0;
    const delay = hostBackoffMs(this.streak++);
    this.deps.onEvent({ type: 'restart', reason, delay, streak: this.streak });
    this.restart = setTimeout(() => this.spawn(reason), delay);
  }

  private noteSignal(): void {
    const now = performance.now();
    this.heardAt = Math.max(this.heardAt ?? now, now);
    this.scheduleCheck(this.heardAt - now + ASK_AFTER_MS);
  }

  private giveExtraTime(): void {
    this.heardAt = performance.now() + GRACE_MS;
    this.scheduleCheck(GRACE_MS);
  }

  private scheduleCheck(ms: number): void {
    clearTimeout(this.check);
    if (this.isAsleep) return;
    this.checkAt = performance.now() + ms;
    this.check = setTimeout(() => this.onSilence(), ms).unref();
  }

  private onSilence(): void {
    const now = performance.now();
    // The program itself was frozen, so messages of the host may still be unread.
    if (now - this.checkAt > STANDSTILL_MS) {
      this.giveExtraTime();
      return;
    }
    const gapMs = Math.round(now - (this.heardAt ?? now));
    const max = this.isResting ? RESTING_SILENCE_MAX_MS : SILENCE_MAX_MS;
    if (gapMs < max) {
      this.deps.ask(++this.asked);
      this.scheduleCheck(Math.min(ASK_AFTER_MS, max - gapMs));
      return;
    }
    // If this process was busy, the host's messages have arrived, but are read only after timers.
    const { host, heardAt } = this;
    setImmediate(() => {
      if (host && this.host === host && this.heardAt === heardAt) this.endHung(host, gapMs);
    });
  }

  private endHung(host: HostProcess, gapMs: number): void {
    logger.warn(`host ${this.count}: nothing heard for ${gapMs} ms, killing it`);
    this.deps.onEvent({ type: 'hung', n: this.count, gapMs });
    host.kill();
  }
}
