import { Barge } from './barge';
import { DirectSound } from './directSound';
import { Drowning } from './drowning';
import { dbOf, rmsOf } from './echo';
import { Envelope, FRAME_MS, type Stretch } from './envelope';
import { isBargeWord, isOffScript } from './junk';
import { Loudspeaker } from './loudspeaker';
import { OtherSounds, wordsWithin } from './otherSounds';
import { joinSamples } from './samples';
import type { BargeAbort, DictationOptions, EchoQuestion, Transcribe } from './types';
import { Whisper } from './whisper';

const START_RMS_FLOOR = 0.012;
const INITIAL_NOISE = 0.008;
const NOISE_ADAPTATION = 0.02;
const START_OVER_NOISE = 3;
/** Speech has a quiet moment within this many frames, but a steady noise has none. */
const STEADY_FRAMES = 32;
/** How loud a steady noise is, compared with its quietest frame. */
const STEADY_OVER_QUIETEST = 1.5;
const END_SILENCE_MS = 600;
const EAGER_SILENCE_MS = 250;
const MIN_UTTERANCE_MS = 350;
const MAX_UTTERANCE_MS = 15_000;
/** Within this many frames, speech has at least a short pause. */
const SPLIT_FRAMES = 16;
const PRE_ROLL = 3;

/** How often to look for the user's words in a sound that goes on. */
const CUT_OUT_FRAMES = 8;
/** Check a sound of this length for words, if an answer waits for its end. */
const PROBED_FRAMES = 24;

const DUCK_MS = 120;
/** The same for a sound that may be an echo. Echoes end sooner. */
const DUCK_ECHO_MS = 360;
const FLUSHED_BARGE_MS = 4000;

/** An utterance that is recognised early, because a short pause may be its end. */
interface Early {
  isCancelled: boolean;
  text: Promise<string>;
}

type Options = Pick<
  DictationOptions,
  | 'burstLanguage'
  | 'answeredDb'
  | 'echoCheck'
  | 'userSpan'
  | 'isNod'
  | 'isStop'
  | 'shareActive'
  | 'startsWithRing'
  | 'onSpeechActive'
  | 'onWhisper'
  | 'onDrowned'
  | 'onListening'
  | 'onUtterance'
  | 'onBargeSuspect'
  | 'onBargeIn'
  | 'onBargeAbort'
> & {
  transcribe: Transcribe;
  /** Called when the microphone's direct sound isn't needed any more. */
  onDirectDone?: () => void;
};

/**
 * Cuts the microphone's sound into utterances, and sends them to speech recognition. While a
 * companion speaks, it only listens for interruptions.
 */
export class Ear {
  private isMuted = false;
  private isStopped = false;
  private isOnHold = false;
  private duckMs = 0;
  private noise = INITIAL_NOISE;
  /** The loudness of the latest frames. */
  private levels: number[] = [];
  private readonly loudspeaker = new Loudspeaker();
  private readonly directSound = new DirectSound(() => this.options.onDirectDone?.());
  /** A companion's line is playing. */
  private isLineAudible = false;
  private readonly envelope = new Envelope();
  private preRoll: Float32Array[] = [];

  private isSpeech = false;
  /** The number of utterances that are still being recognised. */
  private pendingUtterances = 0;
  private isListening = false;
  private readonly others = new OtherSounds(() => this.options.answeredDb?.() ?? null);
  private readonly whisper = new Whisper();
  private readonly drowning = new Drowning((isDrowned) => this.options.onDrowned?.(isDrowned));
  private frames: Float32Array[] = [];
  private silenceMs = 0;
  private early: Early | null = null;
  /** An early recognition is running, even if the user has continued since. */
  private isEarlyRunning = false;
  /** A possible interruption in the current utterance. */
  private barge: Barge | null = null;
  /** The words that interrupted a companion, while the user keeps talking. */
  private bargeWord: string | null = null;
  /** A possible interruption whose utterance has ended, but isn't recognised yet. */
  private flushed: Barge | null = null;

  constructor(private readonly options: Options) {}

  get speechActive(): boolean {
    return this.isSpeech;
  }

  hear(processed: Float32Array, direct?: Float32Array): void {
    if (this.isStopped) return;
    if (this.flushed && Date.now() - this.flushed.openedAt > FLUSHED_BARGE_MS) {
      this.failBarge(this.flushed, 'no_word');
    }
    if (this.isMuted) {
      // Its clock counts all frames.
      this.envelope.add(processed);
      this.preRoll = [];
      return;
    }
    const frame = this.isOnHold && direct ? this.directSound.choose(processed, direct) : processed;
    if (!this.isOnHold && direct && this.options.startsWithRing) this.directSound.learnRing(direct);
    const rms = rmsOf(frame);
    this.envelope.add(frame);
    this.levels = [...this.levels, rms].slice(-STEADY_FRAMES);
    // The user speaks over a television.
    if (this.barge?.isFaint && this.isOnHold && !this.isFaintNow) this.flush();
    if (!this.isSpeech) this.others.isCurrent = false;
    if (this.isSpeech) this.followSpeech(frame, rms);
    else if (this.isOnHold) this.watchForBarge(frame, rms, direct);
    else this.awaitSpeech(frame, rms);
  }

  setMuted(muted: boolean): void {
    this.isMuted = muted;
    if (muted) this.reset();
  }

  setHold(hold: boolean): void {
    this.duckMs = 0;
    this.isLineAudible = false;
    if (hold !== this.isOnHold) this.loudspeaker.setActive(hold);
    // The user's next words must not end up in what a television says.
    if (!hold && this.barge?.isFaint) this.flush();
    if (!hold && !this.isSpeech) this.preRoll = [];
    this.isOnHold = hold;
  }

  /** Called when a companion's line becomes audible. */
  armBargeGrace(): void {
    this.isLineAudible = true;
    this.loudspeaker.arm();
    this.duckMs = 0;
    if (this.isSpeech && !this.barge) this.flush();
  }

  stop(): void {
    this.isStopped = true;
    this.setSpeech(false);
  }

  /** The level of the noise, including one that has begun like speech. */
  private get background(): number {
    const steady = this.levels.length < STEADY_FRAMES ? 0 : Math.min(...this.levels);
    return Math.max(this.noise, STEADY_OVER_QUIETEST * steady);
  }

  private get isFaintNow(): boolean {
    return this.others.isFaint(dbOf(Math.max(...this.levels.slice(-2))));
  }

  private get isSharing(): boolean {
    return this.options.shareActive?.() ?? false;
  }

  private setSpeech(isSpeech: boolean): void {
    if (this.isSpeech === isSpeech) return;
    this.isSpeech = isSpeech;
    this.options.onSpeechActive?.(isSpeech);
    this.reportListening();
  }

  private reportListening(): void {
    const isListening = (this.isSpeech && !this.others.isCurrent) || this.pendingUtterances > 0;
    if (isListening === this.isListening) return;
    this.isListening = isListening;
    this.options.onListening?.(isListening);
  }

  /** Counts an utterance as pending until its words have arrived. */
  private async trackPending(words: Promise<unknown>): Promise<void> {
    this.pendingUtterances++;
    await words;
    this.pendingUtterances--;
    this.reportListening();
  }

  private addPreRoll(frame: Float32Array): void {
    this.preRoll = [...this.preRoll, frame].slice(-PRE_ROLL);
  }

  private startUtterance(): void {
    this.frames = this.preRoll;
    this.preRoll = [];
    this.silenceMs = 0;
    this.setSpeech(true);
  }

  private awaitSpeech(frame: Float32Array, rms: number): void {
    this.noise += NOISE_ADAPTATION * (rms - this.noise);
    this.addPreRoll(frame);
    const startRms = Math.max(START_RMS_FLOOR, START_OVER_NOISE * this.noise);
    this.drowning.follow(dbOf(startRms));
    if (rms >= startRms) this.startUtterance();
    else if (this.levels.length === STEADY_FRAMES && !this.isSharing) {
      if (this.whisper.isHeardIn(this.levels)) this.options.onWhisper?.();
    }
  }

  private followSpeech(frame: Float32Array, rms: number): void {
    this.frames.push(frame);
    if (this.barge) this.followBarge(this.barge, rms);
    if (!this.isSpeech) return;
    const { background } = this;
    if (rms < Math.max(START_RMS_FLOOR * 0.7, background * 2)) this.silenceMs += FRAME_MS;
    else {
      this.silenceMs = 0;
      this.cancelEarly();
    }
    const ms = this.frames.length * FRAME_MS;
    const isTooLong = ms >= MAX_UTTERANCE_MS;
    // Keep the level: while a companion speaks, the browser also filters out the noise.
    if (this.silenceMs >= END_SILENCE_MS) this.noise = background;
    if (this.silenceMs >= (isTooLong ? FRAME_MS : END_SILENCE_MS)) this.flush();
    else if (isTooLong) this.split();
    else if (
      this.silenceMs >= EAGER_SILENCE_MS &&
      ms >= MIN_UTTERANCE_MS &&
      !this.early &&
      // A slow recogniser would otherwise fall behind, as each pause adds all words so far.
      !this.isEarlyRunning &&
      !this.barge
    ) {
      this.recogniseEarly();
    }
    if (!this.isSpeech) return;
    if (this.frames.length === PROBED_FRAMES) this.probe();
    if (!this.barge && this.frames.length % CUT_OUT_FRAMES === 0) this.cutOutWords();
    this.others.judge(this.levels, this.frames.length);
    this.reportListening();
  }

  /** Checks a long sound for words while an answer waits for its end. */
  private probe(): void {
    if (this.others.answeredDb() === null) return;
    const { db } = this.envelope.latest(this.frames.length);
    void this.options.transcribe(joinSamples(this.frames)).then(
      (text) => this.others.noteWords(text, db),
      () => {},
    );
  }

  /**
   * Ends the user's words if only a television goes on. What was heard before them becomes an
   * utterance of its own.
   */
  private cutOutWords(): void {
    const { frames } = this;
    const words = wordsWithin(frames.map((frame) => dbOf(rmsOf(frame))));
    if (!words) return;
    const from = Math.max(0, words.from - PRE_ROLL);
    const to = words.to + PRE_ROLL;
    this.cancelEarly();
    this.frames = frames.slice(0, from);
    if (from > 0) this.flush(frames.length - from);
    this.frames = frames.slice(from, to);
    this.flush(frames.length - to);
    this.preRoll = frames.slice(to);
    this.startUtterance();
  }

  /** Cuts a long utterance at its quietest point, which is hardly within a word. */
  private split(): void {
    const latest = this.frames.slice(-SPLIT_FRAMES).map(rmsOf);
    const quietest = latest.lastIndexOf(Math.min(...latest));
    const rest = this.frames.splice(this.frames.length - latest.length + quietest + 1);
    this.flush(rest.length);
    if (rest.length === 0) return;
    this.preRoll = rest;
    this.startUtterance();
  }

  private cancelEarly(): void {
    if (this.early) this.early.isCancelled = true;
    this.early = null;
  }

  /** Starts recognising after a short pause, to answer sooner if that was the end. */
  private recogniseEarly(): void {
    const { frames, stretch } = this.userPart(this.frames);
    const early: Early = {
      isCancelled: false,
      text: this.options.transcribe(joinSamples(frames)),
    };
    this.early = early;
    this.isEarlyRunning = true;
    const end = () => {
      this.isEarlyRunning = false;
    };
    void early.text.then(end, end);
    void early.text.then(
      (text) => {
        this.others.noteWords(text, stretch.db);
        if (!text || early.isCancelled || early !== this.early || this.isStopped) return;
        const word = this.bargeWord;
        this.early = null;
        void this.trackPending(this.deliver(text, stretch, { word }));
        // The next word may have begun quietly.
        const latest = this.frames.slice(-PRE_ROLL);
        this.reset();
        this.preRoll = latest;
      },
      () => {},
    );
  }

  private stretchOf(frames: Float32Array[], framesSince = 0) {
    return { frames, stretch: this.envelope.latest(frames.length, framesSince) };
  }

  /** Returns an utterance without what a film has said directly before and after the user. */
  private userPart(frames: Float32Array[], framesSince = 0) {
    const whole = this.stretchOf(frames, framesSince);
    const { t1 } = whole.stretch;
    const user = this.options.userSpan?.(whole.stretch);
    if (!user) return whole;
    const frameAt = (time: number) => frames.length - Math.round((t1 - time) / FRAME_MS);
    const from = Math.max(0, frameAt(user.t0) - PRE_ROLL);
    const to = Math.min(frames.length, frameAt(user.t1) + PRE_ROLL);
    return this.stretchOf(frames.slice(from, to), framesSince + frames.length - to);
  }

  /** Ends the utterance and starts its recognition. Its last frame came `framesSince` frames ago. */
  private flush(framesSince = 0): void {
    const { early, barge, bargeWord: word } = this;
    const { frames, stretch } = barge
      ? this.stretchOf(this.frames.slice(barge.from), framesSince)
      : this.userPart(this.frames, framesSince);
    const framesSinceWords = barge ? this.frames.length - barge.to : 0;
    this.early = null;
    this.barge = null;
    this.bargeWord = null;
    this.frames = [];

    if (frames.length * FRAME_MS < MIN_UTTERANCE_MS && !barge?.words) {
      if (early) early.isCancelled = true;
      if (barge) this.failBarge(barge, barge.hasContinued ? 'no_word' : 'no_voice');
      else if (word) this.options.onUtterance(word, stretch);
      this.setSpeech(false);
      return;
    }
    this.flushed = barge ?? this.flushed;
    // Reuse the recognised words if only silence has followed.
    const isComplete = framesSinceWords <= Math.ceil(this.silenceMs / FRAME_MS) + 1;
    const text =
      (isComplete && barge?.words) || early?.text || this.options.transcribe(joinSamples(frames));
    const delivery = text
      .catch(() => '')
      .then((transcript) => this.deliver(transcript, stretch, { word, barge }));
    if (!this.others.isFaint(stretch.db)) void this.trackPending(delivery);
    this.setSpeech(false);
  }

  /** Reports an utterance, unless it has no words or is a companion's own voice. */
  private async deliver(
    transcript: string,
    stretch: Stretch,
    { word = null, barge = null }: { word?: string | null; barge?: Barge | null },
  ): Promise<void> {
    const text = word && !isBargeWord(transcript) ? word : transcript;
    this.others.noteWords(text, stretch.db);
    // An interruption has passed the echo check, and the companion has been silent since.
    const isEcho =
      text !== '' && !word && (await this.isEcho(text, stretch, barge?.purpose ?? 'utterance'));
    if (this.isStopped) return;
    if (barge && !barge.isConfirmed) {
      const isWord = isBargeWord(text);
      const isNod = isWord && this.isNod(text);
      if (!isWord || isNod || isEcho || !barge.isVoice) {
        const reason = isWord && isEcho ? 'echo' : barge.hasContinued ? 'no_word' : 'no_voice';
        this.failBarge(barge, reason, barge.hasContinued && !isNod);
        return;
      }
      if (this.isIgnored(text, stretch, barge.isFaint)) this.failBarge(barge, 'no_word');
      else {
        this.close(barge);
        this.options.onBargeIn?.();
      }
    }
    if (!text || isEcho) return;
    // The words of a song are hardly louder than the song.
    if (stretch.db > dbOf(START_OVER_NOISE * this.background)) this.drowning.noteWords(stretch.db);
    this.options.onUtterance(text, stretch);
  }

  private async isEcho(
    text: string,
    stretch: Stretch,
    purpose: EchoQuestion['purpose'],
  ): Promise<boolean> {
    const answer = this.options.echoCheck?.({ text, ...stretch, purpose });
    return (await answer?.catch(() => false)) ?? false;
  }

  /** Whether words are too quiet to stop a companion. "Stop" never is. */
  private isIgnored(text: string, { db }: Stretch, wasFaint = false): boolean {
    return (wasFaint || this.others.isFaint(db)) && !this.options.isStop?.(text);
  }

  private isNod(text: string): boolean {
    return this.options.isNod?.(text) ?? false;
  }

  private close(barge: Barge): void {
    barge.isOpen = false;
    if (this.flushed === barge) this.flushed = null;
  }

  /** Ends a false interruption: the companion continues. */
  private failBarge(barge: Barge, reason: BargeAbort, shouldLearn = false): void {
    const { isOpen } = barge;
    this.close(barge);
    if (shouldLearn) this.loudspeaker.learnMistake(barge.triggerRms);
    if (shouldLearn || reason === 'no_voice') this.directSound.distrust();
    if (!isOpen) return;
    this.loudspeaker.wait();
    this.options.onBargeAbort?.(reason);
  }

  private watchForBarge(frame: Float32Array, rms: number, direct?: Float32Array): void {
    const { loudspeaker, noise, isSharing } = this;
    // The sound of a shared screen could pass as the user's.
    if (isSharing) this.directSound.end();
    const mayBeEcho = direct !== undefined && this.directSound.mayBeEcho(direct);
    if (direct && this.isLineAudible && !this.flushed) this.directSound.learn(direct);
    this.addPreRoll(frame);
    const duckBar = loudspeaker.duckBar(noise, isSharing);
    loudspeaker.learn(rms, noise, isSharing);
    this.duckMs = rms >= duckBar ? this.duckMs + FRAME_MS : 0;
    if (this.duckMs < (mayBeEcho ? DUCK_ECHO_MS : DUCK_MS)) return;
    this.duckMs = 0;
    const wasDucked = this.flushed?.isOpen === true && this.flushed.isDucked;
    if (this.flushed) this.close(this.flushed);
    this.startUtterance();
    const barge = new Barge({
      rms,
      voiceBar: loudspeaker.voiceBar(noise, isSharing),
      isEarly: loudspeaker.isNew,
      isDirect: frame === direct,
      frames: this.frames.length,
    });
    barge.isDucked = wasDucked;
    this.barge = barge;
    this.duck(barge);
  }

  /** Pauses the companion, unless this is most likely a television. */
  private duck(barge: Barge): void {
    if (!barge.isOpen || barge.isDucked || this.isFaintNow) return;
    barge.isDucked = true;
    this.options.onBargeSuspect?.();
  }

  private followBarge(barge: Barge, rms: number): void {
    this.duck(barge);
    const step = barge.follow(rms, this.frames.length);
    if (step === 'recognise') this.recogniseBarge(barge);
    if (step === 'no_voice') {
      void this.catchStop(this.frames);
      this.abort(barge, 'no_voice');
    }
    // Recognition takes too long, so the companion continues. The utterance can still stop her.
    if (step === 'too_late') this.failBarge(barge, 'no_word');
  }

  /** Lets a sound that was too short for a voice stop the companion if it was a quick "stop". */
  private async catchStop(frames: Float32Array[]): Promise<void> {
    const { isStop, onBargeIn, onUtterance } = this.options;
    const stretch = this.envelope.latest(frames.length);
    const text = await this.transcribeBurst(frames);
    if (!isStop?.(text) || (await this.isEcho(text, stretch, 'first word'))) return;
    if (this.isStopped || this.isMuted) return;
    for (const barge of [this.barge, this.flushed]) {
      if (!barge) continue;
      // The user may continue after "stop": the rest is then no false alarm.
      barge.isConfirmed = true;
      this.close(barge);
    }
    if (this.isOnHold) onBargeIn?.();
    onUtterance(text, stretch);
  }

  private recogniseBarge(barge: Barge): void {
    const frames = this.frames.slice(barge.from);
    const stretch = this.envelope.latest(frames.length);
    const words = barge.hasContinued
      ? this.options.transcribe(joinSamples(frames)).catch(() => '')
      : this.transcribeBurst(frames);
    barge.setWords(words, this.frames.length);
    void words.then((text) => this.decide(barge, text, stretch));
  }

  /** Recognises a single short word. Noise often passes for one in another script. */
  private async transcribeBurst(frames: Float32Array[]): Promise<string> {
    const { transcribe, burstLanguage } = this.options;
    const text = await transcribe(joinSamples(frames), { burst: true }).catch(() => '');
    return isOffScript(text, burstLanguage) ? '' : text;
  }

  private async decide(barge: Barge, text: string, stretch: Stretch): Promise<void> {
    if (this.flushed === barge) return this.confirmFlushed(barge, text, stretch);
    const isCurrent = () => this.barge === barge && !this.isStopped;
    if (!isCurrent()) return;
    if (!isBargeWord(text)) {
      if (!barge.retry()) this.abort(barge, 'no_word', true);
      return;
    }
    if (this.isNod(text)) {
      if (this.isFullyRecognised(barge)) this.abort(barge, 'no_word');
      else barge.extend();
      return;
    }
    const isEcho = await this.isEcho(text, stretch, barge.purpose);
    if (!isCurrent()) return;
    if (isEcho) this.abort(barge, 'echo', true);
    else if (this.isIgnored(text, stretch)) {
      // The companion continues, and gets these words afterwards.
      barge.isFaint = true;
      this.failBarge(barge, 'no_word');
    } else this.confirm(barge, text, stretch);
  }

  private confirm(barge: Barge, text: string, stretch: Stretch): void {
    this.barge = null;
    this.close(barge);
    this.options.onBargeIn?.();
    if (this.isFullyRecognised(barge)) {
      this.reset();
      this.options.onUtterance(text, stretch);
      return;
    }
    this.frames = this.frames.slice(barge.from);
    this.bargeWord = text;
  }

  /**
   * Stops the companion at the first words of an ended utterance, before all of it is recognised.
   */
  private async confirmFlushed(barge: Barge, text: string, stretch: Stretch): Promise<void> {
    if (!isBargeWord(text) || this.isNod(text)) return;
    if (this.isIgnored(text, stretch)) return;
    if (await this.isEcho(text, stretch, barge.purpose)) return;
    if (this.flushed !== barge || this.isStopped) return;
    barge.isConfirmed = true;
    this.close(barge);
    this.options.onBargeIn?.();
  }

  /** Whether the recognised words are all that the user has said. */
  private isFullyRecognised(barge: Barge): boolean {
    return this.silenceMs > 0 && barge.isComplete;
  }

  private abort(barge: Barge, reason: BargeAbort, shouldLearn = false): void {
    this.barge = null;
    this.reset();
    this.failBarge(barge, reason, shouldLearn);
  }

  private reset(): void {
    const { barge } = this;
    this.cancelEarly();
    this.barge = null;
    this.bargeWord = null;
    this.frames = [];
    this.preRoll = [];
    this.setSpeech(false);
    if (barge) this.failBarge(barge, 'cancelled');
  }
}
