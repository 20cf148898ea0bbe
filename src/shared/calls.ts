import type { ChatMessage } from './chatMessage';
import type { UiLanguage } from './i18n/languages';

/** Why a companion left a call, or it ended for her. */
export const CALL_END_REASONS = [
  'user_hangup',
  'companion_hangup',
  'inactivity',
  /** Another account's profile opened, or the user signed out. */
  'scope_reset',
  /** A reload in development. */
  'dev_reload',
] as const;

export type CallEndReason = (typeof CALL_END_REASONS)[number];

/** What the user's talking over companions came to in one call. */
export const INTERRUPT_KINDS = [
  'ducks',
  'cuts',
  'echo_rejected',
  'manual',
  'no_voice',
  'no_word',
  'cut_lines',
] as const;

export type InterruptKind = (typeof INTERRUPT_KINDS)[number];
export type InterruptCounts = Record<InterruptKind, number>;

/** What a page tells the main process when a companion joins a call, is connected, or leaves it. */
export interface CallReport {
  characterId: string;
  /** False once she has left. */
  active: boolean;
  /** The call has connected. */
  live?: boolean;
  /** Of a call that ended: how long she was on the line; missing when it never connected. */
  connectedMs?: number;
  reason?: CallEndReason;
  interrupts?: InterruptCounts;
}

/** The moods that a companion's line can show on her avatar. */
export const LINE_EMOTIONS = [
  'happy',
  'sad',
  'shy',
  'angry',
  'love',
  'excited',
  'surprised',
] as const;

type LineEmotion = (typeof LINE_EMOTIONS)[number];

export const MAX_OVERLAY_PARTICIPANTS = 12;

/** The room between the companions in the floating window and around them, in pixels. */
export const OVERLAY_ROOM = { gap: 10, side: 14, top: 16 };

/** One companion in the window that floats above everything during a call. */
export interface OverlayParticipant {
  id: string;
  name: string;
  portrait: string | null;
  speaking: boolean;
  frame?: 'circle' | 'square';
  alwaysBright?: boolean;
  live2d?: boolean;
  emotion?: LineEmotion | null;
}

/** What the main window tells the overlay and the captions. */
export interface OverlayState {
  enabled: boolean;
  participants: OverlayParticipant[];
  onCall?: boolean;
  /** Somebody sees the user's screen. */
  sharing?: boolean;
  muted?: boolean;
  lastSpoken?: string | null;
  lastSpokenId?: string | null;
  lang?: UiLanguage;
}

/** The corners by which a floating window is made larger: top or bottom, left or right. */
export const CORNERS = ['tl', 'tr', 'bl', 'br'] as const;
export type Corner = (typeof CORNERS)[number];

/** How a figure is framed: larger, and moved by fractions of its tile. */
export interface OverlayCamera {
  zoom: number;
  x: number;
  y: number;
}

/** What the floating window itself is told. */
export interface ShownOverlay extends OverlayState {
  cameras: Record<string, OverlayCamera>;
  captionsOn: boolean;
}

/** What a companion says on a call by herself. */
export interface SpokenTurn {
  messages: ChatMessage[];
  /** She hangs up. */
  endCall?: true;
}

/** A companion who isn't heard out on a call. */
export interface CutOff {
  characterId: string;
  /** The last line of hers that could be heard, or ''; missing if all was heard that she has said. */
  heard?: string;
}

/** Another companion on a group call has said something that this one may answer. */
export interface CompanionLine {
  characterId: string;
  /** Comes back with each sentence that she says to it. */
  id: string;
  speakerName: string;
  /** The other companions on the line. */
  peers: string[];
  /** How many lines companions have said since the user spoke. */
  depth: number;
}

export interface Silence {
  characterId: string;
  /** Comes back with each sentence that she breaks it with. */
  id: string;
  quietSeconds: number;
  peers: string[];
  /** She asked something, and nobody has answered. */
  awaitingAnswer: boolean;
}
