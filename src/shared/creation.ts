export type CompanionGender = 'male' | 'female' | 'other';

/** What the making of a companion goes through; some stages overlap. */
export type CreationStage = 'sheet' | 'persona' | 'portrait' | 'skin' | 'saving';

export interface CreationProgress {
  requestId: string;
  stage: CreationStage;
  status: 'start' | 'done' | 'error';
  /** Why, where the stage failed; she may still be made. */
  message?: string;
}

export type CreationFailure =
  'not_signed_in' | 'slot_limit' | 'daily_limit' | 'network' | 'generation_failed';

/** `message` is ready to be shown. */
export type CreationResult =
  { ok: true; characterId: string } | { ok: false; code: CreationFailure; message: string };

/** How far a persona is written: `fraction` never falls, and stays below 1. */
export interface ExpansionProgress {
  fraction: number;
  /** What is being written, as the user reads it. */
  section:
    | 'Connecting'
    | 'Warming up'
    | 'Core'
    | 'Voice & samples'
    | 'How others see you'
    | 'Values & needs';
}

export interface SaveOptions {
  /** Stores the persona as it stands. */
  skipExpansion?: boolean;
  /** Writes the persona and stores nothing. */
  expandOnly?: boolean;
  /** Names this call in the progress that is told. */
  expansionRequestId?: string;
}
