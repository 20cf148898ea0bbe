import { rmsOf } from './echo';
import { FRAME_MS } from './envelope';

/** After this much of the companions' speech, the echo canceller lets the user through. */
const LEARNING_MS = 12_000;
/** If the microphone is quiet for this long while a companion speaks, it can't hear her. */
const PROOF_MS = 750;
const QUIET_RMS = 0.008;

/**
 * The microphone's sound before the browser cancels echoes. During a call's first sentences, the
 * canceller also removes short words of the user. With headphones there is no echo, so the direct
 * sound is used instead.
 */
export class DirectSound {
  private learntMs = 0;
  private quietMs = 0;
  private isOver = false;

  /** `onDone` is called when the direct sound isn't needed any more. */
  constructor(private readonly onDone: () => void) {}

  /** Takes in a frame from the time when a companion is audible and the user isn't. */
  learn(direct: Float32Array): void {
    this.learntMs += FRAME_MS;
    if (this.learntMs >= LEARNING_MS) this.end();
    else if (this.quietMs < PROOF_MS) {
      this.quietMs = rmsOf(direct) < QUIET_RMS ? this.quietMs + FRAME_MS : 0;
    }
  }

  /** Returns the frame in which the user is easier to hear. */
  choose(processed: Float32Array, direct: Float32Array): Float32Array {
    const isUsable = !this.isOver && this.quietMs >= PROOF_MS;
    return isUsable && rmsOf(direct) > rmsOf(processed) ? direct : processed;
  }

  end(): void {
    if (this.isOver) return;
    this.isOver = true;
    this.onDone();
  }
}
