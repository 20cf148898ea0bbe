/** A line becomes current, or with null everything has been said. */
export type OnSpeakingChange = (
  speaking: boolean,
  characterId: string | null,
  text?: string,
) => void;

/** A line can be heard from now on. */
export type OnAudible = (characterId: string, text: string) => void;

export interface SpeechStreamOptions {
  /** The companion's answer goes on after this line, and others wait for that. */
  more?: boolean | undefined;
  /** Plays only once it is whole, as a WAV file must. */
  blob?: boolean;
  /** Tells from the first chunk whether it is a WAV file. */
  sniff?: boolean;
  /**
   * Called once the line sounds. One that can't is there to be read instead: it gets `false`, and
   * the time that this takes.
   */
  onBegin?: (isAudible: boolean) => void;
  /** Called once: true when the line was heard to its end. */
  onDone?: (completed: boolean) => void;
  /** Asked before the line begins: true drops it. */
  stale?: (() => boolean) | undefined;
  /** Asked once the line can be played: while it is true, the line and those behind it wait. */
  isEarly?: (() => boolean) | undefined;
}

/** A line's place in the queue, filled while its speech is still being made. */
export interface SpeechStream {
  push(chunk: Uint8Array): void;
  end(): void;
  fail(): void;
}

/** The one player through which companions speak in a call, one line after another. */
export interface AudioQueue {
  enqueue(audio: Uint8Array, characterId: string, text: string, rate?: number): void;
  enqueueStream(
    characterId: string,
    text: string,
    rate?: number,
    options?: SpeechStreamOptions,
  ): SpeechStream;
  /** Whether a line plays or waits, or one of this companion's. */
  speaking(characterId?: string): boolean;
  /** Begins no further line for now. */
  wait(on: boolean): void;
  /** Drops the lines that wait. Returns the companions whose lines they were. */
  skip(): Set<string>;
  /** Fades out the current line and drops the others. Returns the companions whose lines they were. */
  clear(): Set<string>;
  /** Holds the current line in silence, and goes on with it. */
  duck(on: boolean): void;
  setOutputMuted(muted: boolean): void;
  stop(): void;
}
