import { dbOf, rmsOf } from '../../call/hearing/echo';
import { joinSamples } from '../../call/hearing/samples';
import type { LoudnessPoint } from '../../call/hearing/types';
import { median, Trace } from './trace';

/** 32 ms at 16 kHz. */
const WINDOW_SAMPLES = 512;
const SAMPLES_PER_MS = 16;
const USUAL_MS = 9000;
const KEPT_MS = 20_000;
const WARM_UP_MS = 3000;
const REST_MS = 20_000;
const JOLT_DB = 18;
/** A voice reaches the shared sound a little later than the loudspeakers. */
const FADES_MS = 700;

/** Voices and other ordinary sounds are remembered through a quiet scene, in steps. */
const ORDINARY_MS = 300_000;
const ORDINARY_STEP_MS = 500;
/** How much louder than those a loud moment is. */
const LOUDER_DB = 6;
/** The time in which a sound reaches its full loudness. */
const RISE_MS = 1500;
/** How many steps of a loudness make it ordinary: lines soon have as many, and a bang has fewer. */
const ORDINARY_STEPS = 12;

/** How much louder than the quiet between them words are. */
const VOICE_DB = 10;
/** Longer than the gaps between words. */
const PAUSE_MS = 450;
const MIN_LINE_MS = 1000;
/** After a line, nobody else speaks for this long. */
const FREE_MS = 1500;
/** After this time, nobody answers any more. */
const LONGEST_PAUSE_MS = 6000;

/** A sound much louder than what came before it. */
interface LoudMoment {
  gainDb: number;
  baseDb: number;
  /** Until voices are known, the first words are as sudden as a bang. */
  mayBeVoice: boolean;
}

interface Hearing {
  /** A companion's voice is in it. */
  isHers?: boolean;
  /** She may speak of it soon. */
  isHeeded?: boolean;
}

/** Knows how loud the shared screen was lately, and notices when it suddenly gets louder. */
export class SoundWatch {
  private readonly usual = new Trace<number>(USUAL_MS);
  private readonly kept = new Trace<number>(KEPT_MS);
  private ordinary = new Trace<number>(ORDINARY_MS);
  /** The last moment that was reported, and its loudness. */
  private last = { at: Number.NEGATIVE_INFINITY, db: 0 };
  private hersUntil = 0;
  /** The samples of a window that isn't full yet. */
  private pending: Float32Array = new Float32Array();

  get envelope(): LoudnessPoint[] {
    return this.kept.entries.map(({ at, value }) => ({ at, db: value }));
  }

  get levels(): Pick<LoudMoment, 'gainDb' | 'baseDb'> | null {
    const values = this.usual.entries.map(({ value }) => value);
    const [gainDb, baseDb] = [values.at(-1), median(values)];
    return gainDb === undefined || baseDb === undefined ? null : { gainDb, baseDb };
  }

  isHersAt(at: number): boolean {
    return at < this.hersUntil;
  }

  /**
   * Whether a remark would fall into somebody's words: they are speaking, or about to go on. Steady
   * noise has no pauses to wait for.
   */
  isTalkingAt(now: number): boolean {
    const { entries } = this.kept;
    const sorted = entries.map(({ value }) => value).sort((a, b) => a - b);
    const quiet = sorted[Math.floor(sorted.length / 5)] ?? 0;
    let begunAt = Number.NEGATIVE_INFINITY;
    let soundedAt = entries[0]?.at ?? now;
    let hasPaused = false;
    for (const { at, value } of entries) {
      if (value < quiet + VOICE_DB) continue;
      if (at - soundedAt >= PAUSE_MS) {
        hasPaused = true;
        begunAt = at;
      }
      soundedAt = at;
    }
    const quietMs = now - soundedAt;
    if (!hasPaused || quietMs < PAUSE_MS) return hasPaused;
    const isLine = soundedAt - begunAt >= MIN_LINE_MS;
    return isLine && quietMs > FREE_MS && quietMs < LONGEST_PAUSE_MS;
  }

  /** Takes a piece of 16 kHz that has just come. What isn't heeded keeps nothing else from being noticed. */
  hear(chunk: Float32Array, now: number, { isHers = false, isHeeded = true }: Hearing = {}) {
    if (isHers) this.hersUntil = now + FADES_MS;
    let loud: LoudMoment | null = null;
    let rest = joinSamples([this.pending, chunk]);
    for (; rest.length >= WINDOW_SAMPLES; rest = rest.subarray(WINDOW_SAMPLES)) {
      const at = now - (rest.length - WINDOW_SAMPLES) / SAMPLES_PER_MS;
      const db = dbOf(rmsOf(rest.subarray(0, WINDOW_SAMPLES)));
      this.kept.add(at, db);
      if (this.isHersAt(at)) continue;
      this.usual.add(at, db);
      const moment = this.jolt(at);
      this.noteOrdinary(at, db);
      if (moment && isHeeded && this.isNews(at, db)) loud ??= moment;
    }
    this.pending = rest;
    return loud;
  }

  /** Something else is playing, whose voices may be quieter or louder. */
  noteSwitch(): void {
    this.ordinary = new Trace(ORDINARY_MS);
  }

  private jolt(at: number): LoudMoment | null {
    const begunAt = this.usual.entries[0]?.at ?? at;
    if (at - begunAt < WARM_UP_MS) return null;
    const { levels } = this;
    if (!levels || levels.gainDb - levels.baseDb < JOLT_DB) return null;
    const before = this.ordinary.entries.filter((entry) => entry.at < at - RISE_MS);
    const loudness = before.map(({ value }) => value).sort((a, b) => b - a);
    const loudest = loudness[ORDINARY_STEPS - 1] ?? levels.baseDb;
    const mayBeVoice = loudest < levels.baseDb + VOICE_DB;
    return mayBeVoice || levels.gainDb >= loudest + LOUDER_DB ? { ...levels, mayBeVoice } : null;
  }

  private noteOrdinary(at: number, db: number): void {
    const latest = this.ordinary.entries.at(-1);
    if (latest && at - latest.at < ORDINARY_STEP_MS) latest.value = Math.max(latest.value, db);
    else this.ordinary.add(at, db);
  }

  /** Whether it is another sound than the last one, or a louder one. */
  private isNews(at: number, db: number): boolean {
    const { last } = this;
    if (at - last.at < RISE_MS) {
      last.db = Math.max(last.db, db);
      return false;
    }
    if (at - last.at < REST_MS && db < last.db + LOUDER_DB) return false;
    this.last = { at, db };
    return true;
  }
}
