import { rmsOf } from './echo';
import { FRAME_MS } from './envelope';

/** After this much of the companions' speech, the echo canceller works well. */
const LEARNING_MS = 12_000;
/** After this time, the loudness of the echo is known. */
const KNOWN_MS = 750;
/** The phone rings for at least this long, and shows how loud the speakers are. */
const RING_MS = 1000;
const MAX_RING_RMS = 0.03;
/** How loud a companion's voice is, compared with the ringtone. */
const VOICE_OVER_RING = 10;
/** How fast the estimate follows louder and softer echoes. */
const ECHO_RISE = 0.25;
const ECHO_DECAY = 0.02;
/** If the sound exceeds the echo by this factor, the user may be speaking too. */
const MAYBE_USER = 1.5;
/** If it exceeds the echo by this factor, the user is certainly speaking. */
const SURELY_USER = 2;
const MIN_RMS = 0.008;

/**
 * The microphone's sound before the browser cancels echoes. During a call's first sentences, the
 * canceller removes short words of the user, and lets the companion's voice through for moments.
 * The direct sound tells them apart: if it is much louder than the companion alone, it is the user.
 */
export class DirectSound {
  private ringMs = 0;
  private learntMs = 0;
  private echoRms = 0;
  private isTrusted = true;
  private isOver = false;

  /** `onDone` is called when the direct sound isn't needed any more. */
  constructor(private readonly onDone: () => void) {}

  /** Takes in a frame from the time before a companion speaks. */
  learnRing(direct: Float32Array): void {
    if (this.ringMs >= RING_MS || this.learntMs > 0) return;
    this.ringMs += FRAME_MS;
    const ringRms = Math.min(rmsOf(direct), MAX_RING_RMS);
    this.echoRms = Math.max(this.echoRms, ringRms * VOICE_OVER_RING);
  }

  /** Takes in a frame from the time when a companion is audible. */
  learn(direct: Float32Array): void {
    const rms = rmsOf(direct);
    if (!this.isUser(direct)) {
      // Rise slowly, because the user may be speaking too.
      this.echoRms += (rms - this.echoRms) * (rms > this.echoRms ? ECHO_RISE : ECHO_DECAY);
    }
    this.learntMs += FRAME_MS;
    if (this.learntMs >= LEARNING_MS) this.end();
  }

  /** Returns the frame in which the user is easier to hear. */
  choose(processed: Float32Array, direct: Float32Array): Float32Array {
    const isClearer = this.isTrusted && rmsOf(direct) > rmsOf(processed);
    return isClearer && this.isUser(direct) ? direct : processed;
  }

  /** Whether a sound may be only the companion's voice from the speakers. */
  mayBeEcho(direct: Float32Array): boolean {
    if (this.isOver) return false;
    return !this.isEchoKnown || rmsOf(direct) < this.echoRms * MAYBE_USER;
  }

  /** Called after something in the direct sound was taken for the user by mistake. */
  distrust(): void {
    this.isTrusted = false;
  }

  end(): void {
    if (this.isOver) return;
    this.isOver = true;
    this.onDone();
  }

  private get isEchoKnown(): boolean {
    return this.ringMs >= RING_MS || this.learntMs >= KNOWN_MS;
  }

  private isUser(direct: Float32Array): boolean {
    if (this.isOver || !this.isEchoKnown) return false;
    return rmsOf(direct) > Math.max(MIN_RMS, this.echoRms * SURELY_USER);
  }
}
