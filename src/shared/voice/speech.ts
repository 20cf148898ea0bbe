import type { FishFailure } from './voices';

/** A line that a companion is to speak. */
export interface SpokenLine {
  characterId: string;
  text: string;
  /** More of the same reply follows. */
  more?: boolean;
  /** What she said just before. */
  prev?: string;
}

/** A piece of a line's audio, or its end. Pieces may arrive before the answer with the `streamId`. */
export type SpeechChunk = { streamId: string } & (
  | { chunk: Uint8Array }
  | { done: true }
  | { error: string }
);

/** Why the user's own key doesn't speak one of their own voices. */
export type OwnKeyFailure = 'key-invalid' | 'voice-missing' | 'quota' | 'plan';

/** Says that a line was spoken in another way than was chosen. */
export type SpeechNotice = { characterId: string } & (
  | { kind: 'library-voice-unavailable' }
  | { kind: 'own-voice-stand-in'; reason: OwnKeyFailure | 'no-key' }
  | { kind: 'kez-voices-fallback'; reason: 'rate-limited' | 'no-session' | 'failed' }
  | { kind: 'kokoro-fallback'; reason: 'pack-missing' | 'failed' }
  | { kind: 'substitute-pack'; missingPackId: string; spokenPackId: string }
  | { kind: 'fish-fallback' | 'fish-cloud-fallback'; reason: FishFailure }
);

/** What the hosted recogniser made of an utterance. */
export type SpeechResult =
  | { text: string; minWordLogprob?: number }
  /** Nobody is there to ask for the rest of the call. */
  | { unavailable: true; reason: 'no-credentials' | 'upstream' };

/** A voice to hear, or a companion's; `calmness` from 0 to 1. */
export interface VoicePreview {
  voiceId?: string;
  characterId?: string;
  calmness?: number;
}
