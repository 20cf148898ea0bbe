import type { GameSelection } from './games';
import type { BackseatStartTrigger } from './reasons';

/** A window or a screen that can be shared. */
export interface BackseatSource {
  /** Begins with "screen:" or "window:". */
  id: string;
  name: string;
  kind: 'screen' | 'window';
  /** A picture of it, as an address; empty when none was asked for. */
  thumbnail: string;
  appIcon?: string;
}

export interface BackseatStart {
  characterId: string;
  sourceId: string;
  sourceName: string;
  mode: 'voice' | 'text';
  game?: GameSelection;
  trigger?: BackseatStartTrigger;
}

/** A line of a share, with the id and the time of its row in the chat. */
export interface BackseatLine {
  id: string;
  text: string;
  at: number;
  /** Missing on hers. */
  who?: 'player';
  /** The video that she kept. */
  clipPath?: string;
  /** How much longer the page is to leave her in peace than it would. */
  quietExtraMs?: number;
}

/** How a share stands. */
export interface BackseatState {
  characterId: string;
  phase: 'watching' | 'paused' | 'ended';
  mode: 'voice' | 'text';
  sourceName: string;
  aiName: string;
  /** The latest, oldest first. */
  lines: BackseatLine[];
  startedAt: number;
  /** She can use the mouse there, if the user asks her to. */
  mayAct?: true;
  /** Why she can't answer what the user said last, as a chat's answer would fail. */
  failure?: string;
}

/** Why she gets a look: the user spoke, it has just begun, something happened, or it is time again. */
export type TickKind = 'user' | 'start' | 'jolt' | 'idle';

/** What the microphone can tell of the user's words: it may have been somebody on the screen. */
export interface MicDoubt {
  /** From the nearest of her own words to the user's; 0 when both spoke, null when she didn't. */
  ttsGapMs: number | null;
  /** Somebody on the shared screen spoke meanwhile. */
  shareVoice?: boolean | null;
}

/** One look at the screen. */
export interface BackseatTick {
  characterId: string;
  kind: TickKind;
  /** The picture, as an address of JPEG data, and a copy of half its size. */
  grid: string;
  gridSmall?: string;
  /** When the latest of its moments was. */
  capturedAt: number;
  /** How many seconds before that each moment was, in reading order. */
  frameAges: number[];
  /** What the user said. */
  text?: string;
  /** They wrote it. */
  typed?: true;
  joltReason?: 'gain' | 'color' | 'switch';
  sinceSwitchS?: number;
  /** What was said on the screen. */
  transcript?: string;
  /** What the screen shows, by its title. */
  shareLabel?: string;
  mic?: MicDoubt;
}

/** What came of a look. */
export type TickResult = 'spoke' | 'silent' | 'aborted' | 'dropped' | 'failed';

/** A question of hers that was played to its end, or cut off. */
export interface LineHeard {
  characterId: string;
  confirmId: string;
  completed: boolean;
}

/** The sound of the computer, as samples of 32 bits with the channels in turn. */
export interface AudioFormat {
  sampleRate: number;
  channels: number;
}
