const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const IDLE_MIN_GAP_MS = 25 * MINUTE_MS;
const IDLE_MAX_GAP_MS = 50 * MINUTE_MS;
const IDLE_PER_HOUR = 2;
const POKE_PER_HOUR = 6;
const POKE_MIN_GAP_MS = 20_000;

/**
 * Limits how often a companion on the desktop speaks unasked or answers clicks. Times come from a
 * monotonic clock. All companions share the limits per hour.
 */
export class LinePacer {
  private current: string | null = null;
  /** The last companion on the desktop. A short absence doesn't reschedule her next line. */
  private last: string | null = null;
  private nextIdleAt = 0;
  private idleTimes: number[] = [];
  private pokeTimes: number[] = [];

  constructor(private readonly random = Math.random) {}

  follow(characterId: string | null, now: number): void {
    this.current = characterId;
    if (!characterId || characterId === this.last) return;
    this.last = characterId;
    this.nextIdleAt = now + this.gap();
  }

  idleState(now: number): 'not_due' | 'due' | 'cap' {
    if (!this.current || now < this.nextIdleAt) return 'not_due';
    this.idleTimes = withinHour(this.idleTimes, now);
    return this.idleTimes.length < IDLE_PER_HOUR ? 'due' : 'cap';
  }

  /** Schedules the next line. A silence counts like a line. */
  noteIdle(now: number, hasSpoken: boolean): void {
    if (hasSpoken) this.idleTimes.push(now);
    this.nextIdleAt = now + this.gap();
  }

  canPoke(now: number): boolean {
    this.pokeTimes = withinHour(this.pokeTimes, now);
    const last = this.pokeTimes.at(-1);
    if (last !== undefined && now - last < POKE_MIN_GAP_MS) return false;
    return this.pokeTimes.length < POKE_PER_HOUR;
  }

  notePoke(now: number): void {
    this.pokeTimes.push(now);
  }

  private gap = () =>
    IDLE_MIN_GAP_MS + Math.floor(this.random() * (IDLE_MAX_GAP_MS - IDLE_MIN_GAP_MS));
}

const withinHour = (times: readonly number[], now: number) =>
  times.filter((time) => now - time < HOUR_MS);
