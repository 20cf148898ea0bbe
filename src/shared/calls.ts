import type { ChatMessage } from './chatMessage';
import type { UiLanguage } from './i18n/languages';

export const CALL_END_REASONS = [
  'user_hangup',
  'companion_hangup',
  'inactivity',
  /** Another profile opened, or the user signed out. */
  'scope_reset',
  /** The page was reloaded during development. */
  'dev_reload',
] as const;

export type CallEndReason = (typeof CALL_END_REASONS)[number];

/** How often the user interrupted companions in a call, by outcome. */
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

/** Reports that a companion joins a call, is connected, or leaves. */
export interface CallReport {
  characterId: string;
  /** `false` once the companion has left. */
  active: boolean;
  /** Whether the call has connected. */
  live?: boolean;
  /** How long the companion was connected. Missing if the call never connected. */
  connectedMs?: number;
  reason?: CallEndReason;
  interrupts?: InterruptCounts;
}

/** The moods that an avatar can show for a line. */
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

/** The space around and between the companions in the floating window, in pixels. */
export const OVERLAY_ROOM = { gap: 10, side: 14, top: 16 };

/** A companion in the window that floats above everything during a call. */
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

/** What the overlay and the captions show, as sent by the main window. */
export interface OverlayState {
  enabled: boolean;
  participants: OverlayParticipant[];
  onCall?: boolean;
  /** Whether a companion sees the user's screen. */
  sharing?: boolean;
  muted?: boolean;
  lastSpoken?: string | null;
  lastSpokenId?: string | null;
  lang?: UiLanguage;
}

/** The corners for resizing a floating window: top or bottom, left or right. */
export const CORNERS = ['tl', 'tr', 'bl', 'br'] as const;
export type Corner = (typeof CORNERS)[number];

/** How an avatar is framed: its zoom, and its offset in fractions of the tile. */
export interface OverlayCamera {
  zoom: number;
  x: number;
  y: number;
}

/** What the floating window shows. */
export interface ShownOverlay extends OverlayState {
  cameras: Record<string, OverlayCamera>;
  captionsOn: boolean;
}

/** What a companion says on a call without being asked. */
export interface SpokenTurn {
  messages: ChatMessage[];
  endCall?: true;
}

/** Reports that a companion was interrupted on a call. */
export interface CutOff {
  characterId: string;
  /** The companion's last line that could be heard, or ''. Missing if everything was heard. */
  heard?: string;
}

/** A line of another companion on a group call, which this one may answer. */
export interface CompanionLine {
  characterId: string;
  /** Is sent back with each sentence of the answer. */
  id: string;
  speakerName: string;
  /** The other companions on the call. */
  peers: string[];
  /** How many lines companions have said since the user spoke. */
  depth: number;
}

export interface Silence {
  characterId: string;
  /** Is sent back with each sentence that ends the silence. */
  id: string;
  quietSeconds: number;
  peers: string[];
  /** Whether the companion's last question is still unanswered. */
  awaitingAnswer: boolean;
}
