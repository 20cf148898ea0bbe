import { FRAME_MS } from './envelope';
import type { EchoQuestion } from './types';

const WORD_MS = 400;
const MAX_OPEN_MS = 4000;
/** A voice must show within this many frames. */
const VOICE_WINDOW = 3;

interface Trigger {
  rms: number;
  /** The minimum loudness of a voice while the companion is silent. */
  voiceBar: number;
  /** The companion's line has just started, so this may be its first word. */
  isEarly: boolean;
  /** The sound is too loud for the companion's echo, so this is the user or a noise. */
  isDirect: boolean;
  /** The length of the utterance when the companion was ducked, in frames. */
  frames: number;
}

/** A possible interruption. The companion usually pauses until it is decided. */
export class Barge {
  /** Undecided: the companion may be waiting. */
  isOpen = true;
  /** The companion has paused for it. */
  isDucked = false;
  /** The words were too quiet to be the user's, so they don't stop the companion. */
  isFaint = false;
  /** The first words have stopped the companion before all of them were recognised. */
  isConfirmed = false;
  /** The voice continued after the companion fell silent. */
  hasContinued = false;
  /** The sound was loud for long enough to be a single short word. */
  isBurst: boolean;
  openedAt = Date.now();
  /** The recognised words; `null` until recognition has started. */
  words: Promise<string> | null = null;
  /** The frame of the utterance at which the words start. */
  readonly from: number;
  /** The frame at which the words end. */
  to = 0;
  private seenFrames = 0;
  private voicedFramesSince = 0;
  private hasRetried = false;

  constructor(private readonly trigger: Trigger) {
    // The user may have started before the companion, so keep the whole utterance. Otherwise, keep
    // the frame before the loud one too: words such as "stop" begin quietly.
    this.from = trigger.isEarly || trigger.isDirect ? 0 : Math.max(0, trigger.frames - 2);
    this.isBurst = trigger.isDirect;
  }

  get triggerRms(): number {
    return this.trigger.rms;
  }

  get isVoice(): boolean {
    return this.hasContinued || this.isBurst;
  }

  /** Only silence has followed since the words were recorded. */
  get isComplete(): boolean {
    return this.voicedFramesSince === 0;
  }

  /** How to compare the words with the companion's: early ones may be her own first word. */
  get purpose(): EchoQuestion['purpose'] {
    return this.trigger.isEarly && !this.hasContinued ? 'first word' : 'barge';
  }

  /** Takes in the next frame, and returns what to do now. */
  follow(rms: number, frames: number): 'wait' | 'recognise' | 'no_voice' | 'too_late' {
    const isLoud = rms >= this.trigger.voiceBar;
    this.seenFrames++;
    if (this.seenFrames === 1) {
      // The companion's last sound is still fading, so this frame alone proves no voice.
      this.isBurst ||= isLoud;
      return 'wait';
    }
    if (isLoud) {
      this.hasContinued = true;
      this.voicedFramesSince++;
    }
    if (this.isOpen && Date.now() - this.openedAt >= MAX_OPEN_MS) return 'too_late';
    const isWindowOver = this.seenFrames > VOICE_WINDOW;
    if (!this.isVoice) return isWindowOver ? 'no_voice' : 'wait';
    if (this.words) return 'wait';
    const newFrames = frames - Math.max(this.trigger.frames - 1, this.to);
    const isEnough = this.hasContinued ? newFrames * FRAME_MS >= WORD_MS : isWindowOver;
    return isEnough ? 'recognise' : 'wait';
  }

  /** Notes that the words up to this frame are being recognised. */
  setWords(words: Promise<string>, frames: number): void {
    this.words = words;
    this.to = frames;
    this.voicedFramesSince = 0;
  }

  /** Recognises the words again together with what follows. */
  extend(): void {
    this.openedAt = Date.now();
    this.words = null;
  }

  /** Called when no word was recognised. Returns whether to try once more with the later frames. */
  retry(): boolean {
    if (this.hasRetried || this.voicedFramesSince < 2) return false;
    this.hasRetried = true;
    this.extend();
    return true;
  }
}
