/** Something that was said in the call, or written. */
export interface CallLine {
  /** A companion; null for the user. */
  by: string | null;
  text: string;
  /** Counts up through the call. */
  at: number;
}

/** What the screens show of the one call that this window can hold. */
export interface VoiceState {
  /** Companions on the line, in the order in which they joined. */
  participants: readonly string[];
  /** Who was dialled; once she has left, the first of the others. */
  callCharacterId: string | null;
  status: 'idle' | 'connecting' | 'live' | 'error';
  /** A companion's line is playing. */
  speaking: boolean;
  speakingId: string | null;
  userSpeaking: boolean;
  /** The microphone is off. */
  muted: boolean;
  /** The companions can't be heard. */
  deafened: boolean;
  /** Something that the user said is being sent again. */
  reconnecting: boolean;
  /** The user waits for somebody's first word. */
  awaitsAnswer: boolean;
  /** What was said lately. */
  lines: readonly CallLine[];
  /** Somebody writes or can't be heard: what is said shows, whether captions are on or not. */
  readsAlong: boolean;
  /** What the user said last. */
  lastHeard: string;
  /** The line that a companion began last. */
  lastSpoken: string;
  lastSpokenId: string | null;
  /** One line about trouble with the voices. */
  callNotice: string;
  /** Why the call could not start. */
  error: string | null;
  /** What is still loading while the call connects. */
  connectingDetail: string | null;
  /** When it went live, as `Date.now()` has it. */
  liveAt: number | null;
  /** The microphone is closed to this program. */
  micBlocked: MicBlocked | null;
  /** Offers to load a recogniser that needs no connection. */
  sttFallbackPrompt: boolean;
  /** How much of it has been loaded; null while nobody does. */
  sttFallbackPercent: number | null;
  /** Companions wait until the screen has introduced them. */
  introHold: boolean;
  /** Asks whether the user is still there. */
  inactivityPrompt: boolean;
  inactivitySecondsLeft: number;
}

/** Words for the user, in the language of the moment. */
export type Saying = () => string;

export interface MicBlocked {
  characterId: string;
  /** By somebody else than the user. */
  restricted: boolean;
  /** The system allows it, but only a new start of the program has it. */
  needsRestart: boolean;
}

export const NO_CALL: VoiceState = {
  participants: [],
  callCharacterId: null,
  status: 'idle',
  speaking: false,
  speakingId: null,
  userSpeaking: false,
  muted: false,
  deafened: false,
  reconnecting: false,
  awaitsAnswer: false,
  lines: [],
  readsAlong: false,
  lastHeard: '',
  lastSpoken: '',
  lastSpokenId: null,
  callNotice: '',
  error: null,
  connectingDetail: null,
  liveAt: null,
  micBlocked: null,
  sttFallbackPrompt: false,
  sttFallbackPercent: null,
  introHold: false,
  inactivityPrompt: false,
  inactivitySecondsLeft: 0,
};
