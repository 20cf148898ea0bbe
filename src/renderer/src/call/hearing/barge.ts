import { FRAME_MS } from './envelope';
import type { EchoQuestion } from './types';

const WORD_MS = 400;
const LONGEST_MS = 4000;
/** Frames in which a voice has to show. */
const VOICE_WINDOW = 3;

interface Trigger {
  rms: number;
  /** How loud a voice is at least, now that she is silent. */
  voiceBar: number;
  /** Her line has only just begun, so that this may be its first word. */
  isEarly: boolean;
  /** How long the utterance was by then, in frames. */
  frames: number;
}

/** The user may be talking over a companion, who is silent until that is certain. */
export class Barge {
  /** It hasn't been decided yet, and she waits for that. */
  isOpen = true;
  /** Its first words have stopped her before the utterance was recognised whole. */
  isConfirmed = false;
  /** Somebody went on speaking after she had fallen silent. */
  isVoiced = false;
  /** It was over at once, as a single word is. */
  isBurst = false;
  since = Date.now();
  /** What the words to judge are, once somebody is finding out. */
  words: Promise<string> | null = null;
  /** Where in the utterance they begin. */
  readonly from: number;
  /** Where they end. */
  to = 0;
  private seen = 0;
  private voicedSinceTo = 0;
  private wasAskedAgain = false;

  constructor(private readonly trigger: Trigger) {
    // The user may have begun before her, and what came first is theirs.
    this.from = trigger.isEarly ? 0 : trigger.frames - 1;
  }

  get triggerRms(): number {
    return this.trigger.rms;
  }

  get isVoice(): boolean {
    return this.isVoiced || this.isBurst;
  }

  /** Only silence has come since its words were recorded. */
  get isComplete(): boolean {
    return this.voicedSinceTo === 0;
  }

  /** How its words are compared with hers: a sound in her first moment may be her own first word. */
  get purpose(): EchoQuestion['purpose'] {
    return this.trigger.isEarly && !this.isVoiced ? 'first word' : 'barge';
  }

  /** Each frame makes it more certain. Tells what to do now that the utterance is so long. */
  follow(rms: number, frames: number): 'wait' | 'recognise' | 'no_voice' | 'too_late' {
    const isLoud = rms >= this.trigger.voiceBar;
    this.seen++;
    if (this.seen === 1) {
      // Her last sound still fades, so this frame alone proves no voice.
      this.isBurst = isLoud;
      return 'wait';
    }
    if (isLoud) {
      this.isVoiced = true;
      this.voicedSinceTo++;
    }
    if (this.isOpen && Date.now() - this.since >= LONGEST_MS) return 'too_late';
    const isWindowOver = this.seen > VOICE_WINDOW;
    if (!this.isVoice) return isWindowOver ? 'no_voice' : 'wait';
    if (this.words) return 'wait';
    const fresh = frames - Math.max(this.trigger.frames - 1, this.to);
    const isEnough = this.isVoiced ? fresh * FRAME_MS >= WORD_MS : isWindowOver;
    return isEnough ? 'recognise' : 'wait';
  }

  /** Its words, up to where the utterance is now, are being recognised. */
  judge(words: Promise<string>, frames: number): void {
    this.words = words;
    this.to = frames;
    this.voicedSinceTo = 0;
  }

  /** Its words were only the beginning: they are recognised again with what follows. */
  hearMore(): void {
    this.since = Date.now();
    this.words = null;
  }

  /** There was no word. Whether what came since is worth another try, which there is once. */
  tryAgain(): boolean {
    if (this.wasAskedAgain || this.voicedSinceTo < 2) return false;
    this.wasAskedAgain = true;
    this.hearMore();
    return true;
  }
}
