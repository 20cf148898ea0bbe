/** From when to when somebody spoke, as `Date.now()` has it. */
export interface Span {
  t0: number;
  t1: number;
}

/** A companion's line, from when it could be heard until when; 0 while it still sounds. */
export interface AudibleLine {
  text: string;
  t0: number;
  t1: number;
}

/** How loud the microphone was at a moment, in decibels. */
export interface LoudnessPoint {
  at: number;
  db: number;
}

/** Something that was heard, and may be a companion's own voice coming back. */
export interface EchoQuestion extends Span {
  text: string;
  envelope: readonly LoudnessPoint[];
  /** A whole utterance, the first words over a companion's line, or one word as the line begins. */
  purpose: 'utterance' | 'barge' | 'first word';
}

/** Why talking over a companion turned out to be none. */
export type BargeAbort = 'echo' | 'no_voice' | 'no_word' | 'cancelled';

/** Samples at 16 kHz to text; '' when nothing was said. It rejects when it could not listen. */
export type Transcribe = (
  audio: Float32Array,
  /** `burst` marks a single short word. */
  hint?: { burst?: boolean },
) => Promise<string>;

export interface DictationOptions {
  /** Gives up a start that is still under way, and releases the microphone at once. */
  signal?: AbortSignal;
  localModel?: 'eager' | 'none';
  localEngine?: 'whisper' | 'sensevoice';
  /** The device's recogniser helps out once it has loaded, if it does. */
  localIsSpare?: boolean;
  /** That the user speaks. */
  language?: string;
  /** That a single short word is taken to be in. */
  burstLanguage?: string;
  /** Recognises in the main process, for the engine "sensevoice". */
  mainTranscribe?: Transcribe;
  cloudTranscribe?: Transcribe;
  echoCheck?: (heard: EchoQuestion) => Promise<boolean>;
  /** Whether the user only shows that they listen, so that a companion goes on. */
  isNod?: (text: string) => boolean;
  /** The user shares the screen, whose sound the microphone may hear. */
  shareActive?: () => boolean;
  onStatus?: (state: 'loading-model' | 'ready' | 'error', detail?: string) => void;
  onMicReady?: () => void;
  /** The microphone has gone, and the dictation with it. */
  onMicLost?: () => void;
  onSpeechActive?: (active: boolean) => void;
  /** The user speaks, or what they said is still being understood. */
  onListening?: (isListening: boolean) => void;
  onUtterance: (text: string, span: Span) => void;
  /** The user seems to talk over a companion. */
  onBargeSuspect?: () => void;
  onBargeIn?: () => void;
  onBargeAbort?: (reason: BargeAbort) => void;
  /** Only the cloud could have understood the user, and it didn't listen. */
  onCloudSttFailure?: (error: unknown) => void;
  /** It could listen, if only to a noise. */
  onCloudSttAnswer?: () => void;
}

/** The open microphone of a call. */
export interface Dictation {
  setMuted(muted: boolean): void;
  /** While a companion speaks: listens only for the user talking over her. */
  setHold(hold: boolean): void;
  /** Her line has just become audible, and may be heard in the microphone. */
  armBargeGrace(): void;
  speechActive(): boolean;
  /** Has the device's recogniser help out too; whether it does. */
  addSpare(): Promise<boolean>;
  stop(): void;
}

/** What the thread that understands speech is told. */
export type ToRecogniser =
  | { type: 'init'; model: string; language: string; hubs: string[] }
  | { type: 'transcribe'; id: number; audio: Float32Array };
