import { loudnessOf, rmsOf } from './echo';
import { isBargeWord } from './junk';
import { Loudspeaker } from './loudspeaker';
import { joinSamples } from './samples';
import type {
  BargeAbort,
  DictationOptions,
  EchoQuestion,
  LoudnessPoint,
  Span,
  Transcribe,
} from './types';

const FRAME_MS = 128;
const START_RMS_FLOOR = 0.012;
const FIRST_NOISE = 0.008;
const NOISE_PACE = 0.02;
const START_OVER_NOISE = 3;
const END_SILENCE_MS = 600;
const EAGER_SILENCE_MS = 250;
const MIN_UTTERANCE_MS = 350;
const MAX_UTTERANCE_MS = 15_000;
const PRE_ROLL = 3;
const LEAD_MS = 150;
const ENVELOPE_MS = 20_000;
const ENVELOPE_MARGIN_MS = 100;

const DUCK_MS = 120;
const BARGE_WORD_MS = 400;
const SUSPECT_MS = 1800;
const JUDGED_SUSPECT_MS = 4000;
const VOICE_WINDOW = 3;
const FLUSHED_BARGE_MS = 4000;

const LATIN_LANGUAGES = ['en', 'fr', 'es', 'pt', 'it'];
const CJK_ONLY = /^(?=.*[\u2e80-\u9fff\uac00-\ud7af])(?!.*[a-z])/is;

/** The user may be talking over a companion, who is silent until that is certain. */
interface Barge {
  readonly since: number;
  readonly triggerRms: number;
  /** Somebody went on speaking after she had fallen silent. */
  isVoiced: boolean;
  /** It was over at once, as a single word is. */
  isBurst: boolean;
  isOpen: boolean;
}

interface Suspect extends Barge {
  since: number;
  readonly voiceBar: number;
  /** It came when she had been speaking for a while, so that it is no start of her line. */
  readonly isClean: boolean;
  /** Where in the utterance the audio to judge begins. */
  askFrom: number;
  /** Where it began at first. */
  firstAskFrom: number;
  askedTo: number;
  seen: number;
  voicedSinceAsk: number;
  wasAskedAgain: boolean;
  wasJudged: boolean;
  /** What the judged audio says. */
  pass: Promise<string> | null;
}

/** An utterance that is recognised ahead, while the user may only be taking a breath. */
interface Early {
  isCancelled: boolean;
  text: Promise<string>;
}

interface Window extends Span {
  envelope: LoudnessPoint[];
}

type Options = Pick<
  DictationOptions,
  | 'burstLanguage'
  | 'echoCheck'
  | 'shareActive'
  | 'onSpeechActive'
  | 'onListening'
  | 'onUtterance'
  | 'onBargeSuspect'
  | 'onBargeIn'
  | 'onBargeAbort'
> & { transcribe: Transcribe };

/**
 * Cuts what the microphone hears into utterances, and has them recognised. While a companion speaks,
 * it hears only whether the user talks over her.
 */
export class Ear {
  private isMuted = false;
  private isStopped = false;
  private isOnHold = false;
  private duckMs = 0;
  private noise = FIRST_NOISE;
  private readonly loudspeaker = new Loudspeaker();
  private envelope: LoudnessPoint[] = [];
  private preRoll: Float32Array[] = [];

  private isSpeech = false;
  /** Utterances that are over and not yet understood. */
  private unsettled = 0;
  private isListening = false;
  private frames: Float32Array[] = [];
  private silenceMs = 0;
  private early: Early | null = null;
  private suspect: Suspect | null = null;
  /** What interrupted a companion, while the user goes on talking. */
  private bargeWord: string | null = null;
  /** Talking over her that ended before it was certain. */
  private flushed: Barge | null = null;

  constructor(private readonly options: Options) {}

  get speechActive(): boolean {
    return this.isSpeech;
  }

  hear(frame: Float32Array): void {
    if (this.isStopped) return;
    const now = Date.now();
    if (this.flushed && now - this.flushed.since > FLUSHED_BARGE_MS) {
      this.failBarge(this.flushed, 'no_word');
    }
    if (this.isMuted) {
      this.preRoll = [];
      return;
    }
    const rms = rmsOf(frame);
    if (this.options.echoCheck) this.remember(frame, now);
    if (this.isSpeech) this.followSpeech(frame, rms);
    else if (this.isOnHold) this.watchForBarge(frame, rms);
    else this.awaitSpeech(frame, rms);
  }

  setMuted(muted: boolean): void {
    this.isMuted = muted;
    if (muted) this.reset();
  }

  setHold(hold: boolean): void {
    this.duckMs = 0;
    if (hold !== this.isOnHold) this.loudspeaker.setActive(hold);
    if (!hold && !this.isSpeech) this.preRoll = [];
    this.isOnHold = hold;
  }

  /** A line of hers begins to sound. */
  armBargeGrace(): void {
    this.loudspeaker.arm();
    this.duckMs = 0;
    if (this.isSpeech && !this.suspect) this.flush();
  }

  stop(): void {
    this.isStopped = true;
    this.open(false);
  }

  private get isSharing(): boolean {
    return this.options.shareActive?.() ?? false;
  }

  private open(isSpeech: boolean): void {
    if (this.isSpeech === isSpeech) return;
    this.isSpeech = isSpeech;
    this.options.onSpeechActive?.(isSpeech);
    this.tellListening();
  }

  private tellListening(): void {
    const isListening = this.isSpeech || this.unsettled > 0;
    if (isListening === this.isListening) return;
    this.isListening = isListening;
    this.options.onListening?.(isListening);
  }

  /** What the user said is over, and its words are on the way. */
  private async settle(words: Promise<unknown>): Promise<void> {
    this.unsettled++;
    await words;
    this.unsettled--;
    this.tellListening();
  }

  private remember(frame: Float32Array, now: number): void {
    this.envelope.push(...loudnessOf(frame, now, FRAME_MS));
    const old = this.envelope.findIndex(({ at }) => at >= now - ENVELOPE_MS);
    if (old > 0) this.envelope.splice(0, old);
  }

  private keep(frame: Float32Array): void {
    this.preRoll = [...this.preRoll, frame].slice(-PRE_ROLL);
  }

  private begin(): void {
    this.frames = this.preRoll;
    this.preRoll = [];
    this.silenceMs = 0;
    this.open(true);
  }

  private awaitSpeech(frame: Float32Array, rms: number): void {
    this.noise += NOISE_PACE * (rms - this.noise);
    this.keep(frame);
    if (rms >= Math.max(START_RMS_FLOOR, START_OVER_NOISE * this.noise)) this.begin();
  }

  private followSpeech(frame: Float32Array, rms: number): void {
    this.frames.push(frame);
    if (this.suspect) this.judge(this.suspect, rms);
    if (!this.isSpeech) return;
    if (rms < Math.max(START_RMS_FLOOR * 0.7, this.noise * 2)) this.silenceMs += FRAME_MS;
    else {
      this.silenceMs = 0;
      this.cancelEarly();
    }
    const ms = this.frames.length * FRAME_MS;
    if (this.silenceMs >= END_SILENCE_MS || ms >= MAX_UTTERANCE_MS) this.flush();
    else if (
      this.silenceMs >= EAGER_SILENCE_MS &&
      ms >= MIN_UTTERANCE_MS &&
      !this.early &&
      !this.suspect
    ) {
      this.recogniseEarly();
    }
  }

  private cancelEarly(): void {
    if (this.early) this.early.isCancelled = true;
    this.early = null;
  }

  /** Spares the user the rest of the silence, if a breath was the end. */
  private recogniseEarly(): void {
    const window = this.window(this.frames);
    const early: Early = {
      isCancelled: false,
      text: this.options.transcribe(joinSamples(this.frames)),
    };
    this.early = early;
    void early.text.then(
      (text) => {
        if (!text || early.isCancelled || early !== this.early || this.isStopped) return;
        const word = this.bargeWord;
        this.early = null;
        void this.settle(this.deliver(text, window, { word }));
        this.reset();
      },
      () => {},
    );
  }

  private window(frames: Float32Array[]): Window {
    const t1 = Date.now();
    const t0 = t1 - frames.length * FRAME_MS - LEAD_MS;
    const envelope = this.envelope.filter(
      ({ at }) => at >= t0 - ENVELOPE_MARGIN_MS && at <= t1 + ENVELOPE_MARGIN_MS,
    );
    return { t0, t1, envelope };
  }

  private flush(): void {
    const { early, suspect, bargeWord: word } = this;
    const frames = suspect ? this.frames.slice(suspect.askFrom) : this.frames;
    const window = this.window(frames);
    const sincePass = suspect ? this.frames.length - suspect.askedTo : 0;
    this.early = null;
    this.suspect = null;
    this.bargeWord = null;
    this.frames = [];

    if (frames.length * FRAME_MS < MIN_UTTERANCE_MS && !suspect?.pass) {
      if (early) early.isCancelled = true;
      if (suspect) this.failBarge(suspect, suspect.isVoiced ? 'no_word' : 'no_voice', false);
      else if (word) this.options.onUtterance(word, window);
      this.open(false);
      return;
    }
    if (suspect) this.flushed = suspect;
    const isCovered = sincePass <= Math.ceil(END_SILENCE_MS / FRAME_MS) + 1;
    const text =
      (isCovered && suspect?.pass) || early?.text || this.options.transcribe(joinSamples(frames));
    const said = text
      .catch(() => '')
      .then((heard) => this.deliver(heard, window, { word, barge: suspect ?? undefined }));
    void this.settle(said);
    this.open(false);
  }

  /** Hands on what the user said, unless it was a companion's voice or no word at all. */
  private async deliver(
    heard: string,
    window: Window,
    { word = null, barge }: { word?: string | null; barge?: Barge },
  ): Promise<void> {
    const text = word && !isBargeWord(heard) ? word : heard;
    // A word that interrupted her has passed the test for echoes, and she is silent since.
    const isEcho =
      text !== '' && !word && (await this.isEcho(text, window, barge ? 'barge' : 'utterance'));
    if (this.isStopped) return;
    if (barge) {
      const isWord = isBargeWord(text);
      const isVoice = barge.isVoiced || barge.isBurst;
      if (barge.isOpen) {
        if (!isWord || isEcho || !isVoice) {
          const why = isWord && isEcho ? 'echo' : barge.isVoiced ? 'no_word' : 'no_voice';
          this.failBarge(barge, why, barge.isVoiced);
          return;
        }
        this.close(barge);
        this.options.onBargeIn?.();
      }
      if (!isWord || !isVoice) return;
    }
    if (text && !isEcho) this.options.onUtterance(text, { t0: window.t0, t1: window.t1 });
  }

  private async isEcho(
    text: string,
    window: Window,
    purpose: EchoQuestion['purpose'],
  ): Promise<boolean> {
    const answer = this.options.echoCheck?.({ text, ...window, purpose });
    return (await answer?.catch(() => false)) ?? false;
  }

  private close(barge: Barge): void {
    barge.isOpen = false;
    if (this.flushed === barge) this.flushed = null;
  }

  /** It was no talking over her: she goes on where she was. */
  private failBarge(barge: Barge, reason: BargeAbort, learns = false): void {
    this.close(barge);
    if (learns) this.loudspeaker.learnMistake(barge.triggerRms);
    this.loudspeaker.wait();
    this.options.onBargeAbort?.(reason);
  }

  private watchForBarge(frame: Float32Array, rms: number): void {
    const { loudspeaker, noise, isSharing } = this;
    this.keep(frame);
    const duckBar = loudspeaker.duckBar(noise, isSharing);
    loudspeaker.learn(rms, noise, isSharing);
    this.duckMs = rms >= duckBar ? this.duckMs + FRAME_MS : 0;
    if (this.duckMs < DUCK_MS) return;
    this.duckMs = 0;
    const wasDucked = this.flushed !== null;
    if (this.flushed) this.close(this.flushed);
    this.begin();
    const askFrom = this.frames.length;
    this.suspect = {
      since: Date.now(),
      triggerRms: rms,
      isClean: !loudspeaker.isNew,
      voiceBar: loudspeaker.voiceBar(noise, isSharing),
      askFrom,
      firstAskFrom: askFrom,
      askedTo: 0,
      pass: null,
      isVoiced: false,
      isOpen: true,
      isBurst: false,
      seen: 0,
      voicedSinceAsk: 0,
      wasAskedAgain: false,
      wasJudged: false,
    };
    if (!wasDucked) this.options.onBargeSuspect?.();
  }

  /** Each frame since she fell silent makes it more certain whether the user speaks. */
  private judge(suspect: Suspect, rms: number): void {
    const isVoice = rms >= suspect.voiceBar;
    suspect.seen++;
    if (suspect.seen === 1) {
      // Her last sound still fades, so this frame alone proves no voice.
      if (suspect.isClean && isVoice) {
        suspect.isBurst = true;
        suspect.askFrom--;
        suspect.firstAskFrom = suspect.askFrom;
      }
      return;
    }
    if (isVoice) {
      suspect.isVoiced = true;
      suspect.voicedSinceAsk++;
    }
    const age = Date.now() - suspect.since;
    if (age >= (suspect.wasJudged ? JUDGED_SUSPECT_MS : SUSPECT_MS)) {
      this.giveUp(suspect);
      return;
    }
    const counted = suspect.seen - 1;
    if (!suspect.isVoiced && !suspect.isBurst) {
      if (counted >= VOICE_WINDOW) this.abort(suspect, 'no_voice');
      return;
    }
    if (suspect.pass) return;
    const ms = (this.frames.length - suspect.askFrom) * FRAME_MS;
    if (suspect.isVoiced ? ms >= BARGE_WORD_MS : counted >= VOICE_WINDOW) this.ask(suspect);
  }

  private ask(suspect: Suspect): void {
    const frames = this.frames.slice(suspect.askFrom);
    const window = this.window(frames);
    const isBurst = !suspect.isVoiced;
    const pass = this.options
      .transcribe(joinSamples(frames), isBurst ? { burst: true } : undefined)
      .then((text) => (isBurst && this.isOffScript(text) ? '' : text))
      .catch(() => '');
    suspect.pass = pass;
    suspect.askedTo = this.frames.length;
    suspect.voicedSinceAsk = 0;
    void pass.then((text) => this.decide(suspect, text, window));
  }

  private async decide(suspect: Suspect, text: string, window: Window): Promise<void> {
    const isCurrent = () => this.suspect === suspect && !this.isStopped;
    if (!isCurrent()) return;
    suspect.wasJudged = true;
    if (!isBargeWord(text)) {
      if (suspect.wasAskedAgain || suspect.voicedSinceAsk < 2) {
        this.abort(suspect, 'no_word', true);
        return;
      }
      suspect.wasAskedAgain = true;
      suspect.since = Date.now();
      suspect.askFrom = suspect.askedTo;
      suspect.pass = null;
      return;
    }
    const isEcho = await this.isEcho(text, window, 'barge');
    if (!isCurrent()) return;
    if (isEcho) this.abort(suspect, 'echo', true);
    else this.confirm(suspect, text, window);
  }

  private confirm(suspect: Suspect, text: string, window: Window): void {
    this.suspect = null;
    this.close(suspect);
    this.options.onBargeIn?.();
    if (this.silenceMs > 0) {
      this.reset();
      this.options.onUtterance(text, { t0: window.t0, t1: window.t1 });
      return;
    }
    this.frames = this.frames.slice(suspect.firstAskFrom);
    this.bargeWord = text;
  }

  private abort(suspect: Suspect, reason: BargeAbort, learns = false): void {
    this.suspect = null;
    this.reset();
    this.failBarge(suspect, reason, learns);
  }

  /** She goes on, since the answer takes too long. What it says still counts as said. */
  private giveUp(suspect: Suspect): void {
    const { pass } = suspect;
    const window = this.window(this.frames.slice(suspect.askFrom));
    this.abort(suspect, 'no_word');
    void pass?.then((text) => this.deliver(text, window, { barge: suspect }));
  }

  private reset(): void {
    const { suspect } = this;
    this.cancelEarly();
    this.suspect = null;
    this.bargeWord = null;
    this.frames = [];
    this.preRoll = [];
    this.open(false);
    if (suspect) this.failBarge(suspect, 'cancelled');
  }

  private isOffScript(text: string): boolean {
    return LATIN_LANGUAGES.includes(this.options.burstLanguage ?? 'en') && CJK_ONLY.test(text);
  }
}
