export type CompanionGender = 'male' | 'female' | 'other';

/** The stages of creating a companion. Some overlap. */
export type CreationStage = 'sheet' | 'persona' | 'portrait' | 'skin' | 'saving';

export interface CreationProgress {
  requestId: string;
  stage: CreationStage;
  status: 'start' | 'done' | 'error';
  /** Why the stage failed. The companion may still be created. */
  message?: string;
}

export type CreationFailure =
  'not_signed_in' | 'slot_limit' | 'daily_limit' | 'network' | 'generation_failed';

/** `message` is for the user. */
export type CreationResult =
  { ok: true; characterId: string } | { ok: false; code: CreationFailure; message: string };

/** The progress of writing a persona. `fraction` never decreases and stays below 1. */
export interface ExpansionProgress {
  fraction: number;
  /** The part that is being written, for the user. */
  section:
    | 'Connecting'
    | 'Warming up'
    | 'Core'
    | 'Voice & samples'
    | 'How others see you'
    | 'Values & needs';
}

export interface SaveOptions {
  /** Saves the persona as it is. */
  skipExpansion?: boolean;
  /** Writes the persona, but saves nothing. */
  expandOnly?: boolean;
  /** Identifies this call in progress events. */
  expansionRequestId?: string;
}
