/** When somebody spoke, in milliseconds since 1970. */
export interface Span {
  t0: number;
  t1: number;
}

/** When the user spoke, and how loud, in decibels. */
export interface Utterance extends Span {
  db: number;
}

/** A companion's line, and when it was audible. `t1` is 0 while it plays. */
export interface AudibleLine {
  text: string;
  t0: number;
  t1: number;
}

/** The microphone's loudness at one moment, in decibels. */
export interface LoudnessPoint {
  at: number;
  db: number;
}

/** Something that was heard, and may be a companion's voice from the speakers. */
export interface EchoQuestion extends Span {
  text: string;
  envelope: readonly LoudnessPoint[];
  /** A whole utterance, the first words during a companion's line, or one word at its start. */
  purpose: 'utterance' | 'barge' | 'first word';
}

/** Something that was heard, before it is recognised. */
export type HeardSound = Pick<EchoQuestion, 't0' | 't1' | 'envelope'>;

/** Why a possible interruption was none. */
export type BargeAbort = 'echo' | 'no_voice' | 'no_word' | 'cancelled';

/** Turns samples at 16 kHz into text; '' if nothing was said. Rejects if recognition failed. */
export type Transcribe = (
  audio: Float32Array,
  /** `burst` marks a single short word. */
  hint?: { burst?: boolean },
) => Promise<string>;

export interface DictationOptions {
  /** Cancels the start, and closes the microphone at once. */
  signal?: AbortSignal;
  localModel?: 'eager' | 'none';
  localEngine?: 'whisper' | 'sensevoice';
  /** The local recogniser is a backup, and is used once it has loaded. */
  localIsSpare?: boolean;
  /** The language that the user speaks. */
  language?: string;
  /** The language expected for a single short word. */
  burstLanguage?: string;
  /** Recognises speech in the main process, for the engine "sensevoice". */
  mainTranscribe?: Transcribe;
  cloudTranscribe?: Transcribe;
  echoCheck?: (heard: EchoQuestion) => Promise<boolean>;
  /** Returns when the user spoke in it, if a film was heard before or after; `null` if unknown. */
  userSpan?: (heard: HeardSound) => Span | null;
  /** Whether the user only shows that they are listening, so that a companion continues. */
  isNod?: (text: string) => boolean;
  /** Whether the user tells a companion to stop, which they may also do quietly. */
  isStop?: (text: string) => boolean;
  /** Whether the user shares their screen, whose sound the microphone may pick up. */
  shareActive?: () => boolean;
  /** Whether the ringtone plays before a companion speaks. */
  startsWithRing?: boolean;
  onStatus?: (state: 'loading-model' | 'ready' | 'error', detail?: string) => void;
  onMicReady?: () => void;
  /** The microphone was unplugged, and the dictation has ended. */
  onMicLost?: () => void;
  onSpeechActive?: (active: boolean) => void;
  /** Somebody has been speaking for a while, but too quietly to be recognised. */
  onWhisper?: () => void;
  /** A lasting noise has begun or ceased to drown the user's voice. */
  onDrowned?: (isDrowned: boolean) => void;
  /**
   * The user is speaking, or their words are still being recognised. Noise without words doesn't
   * count, nor do voices that are much quieter than the words being answered.
   */
  onListening?: (isListening: boolean) => void;
  onUtterance: (text: string, utterance: Utterance) => void;
  /** Returns how loud the words were that the companions are answering; `null` if they aren't. */
  answeredDb?: () => number | null;
  /** The user may be interrupting a companion. */
  onBargeSuspect?: () => void;
  onBargeIn?: () => void;
  onBargeAbort?: (reason: BargeAbort) => void;
  /** The cloud failed, and there is no local recogniser. */
  onCloudSttFailure?: (error: unknown) => void;
  /** The cloud failed, so the words come from the local recogniser. */
  onLocalSttOnly?: (error: unknown) => void;
  /** The local recogniser failed, and no cloud can replace it. */
  onLocalSttFailure?: () => void;
  /** The cloud works again, even if it has heard only noise. */
  onCloudSttAnswer?: () => void;
}

/** The open microphone of a call. */
export interface Dictation {
  setMuted(muted: boolean): void;
  /** While a companion speaks, listens only for interruptions. */
  setHold(hold: boolean): void;
  /** Called when a companion's line becomes audible: the microphone may pick it up. */
  armBargeGrace(): void;
  speechActive(): boolean;
  /** Adds the local recogniser as a backup. Returns whether that worked. */
  addSpare(): Promise<boolean>;
  stop(): void;
}

/** Messages to the speech recognition worker. */
export type ToRecogniser =
  | { type: 'init'; model: string; language: string }
  | { type: 'transcribe'; id: number; audio: Float32Array };
