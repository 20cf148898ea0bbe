import type { Rect } from '../entrance/rect';

/** The reasons for showing the main window over the desktop, in place of the room. */
export const KEZLINK_STAGE_PURPOSES = ['intro', 'editor', 'move_in'] as const;
export type StagePurpose = (typeof KEZLINK_STAGE_PURPOSES)[number];

export const EDITOR_OPENED_FROM = [
  'gear',
  'dock',
  'move_in',
  'button',
  'tour',
  'offer',
  'other',
] as const;
export type EditorOpenedFrom = (typeof EDITOR_OPENED_FROM)[number];

export const MINIMIZE_SURFACES = ['live_card', 'desktop_hint', 'other'] as const;
export type MinimizeSurface = (typeof MINIMIZE_SURFACES)[number];

/** What came before the companion offers to decorate the room together. */
export const OFFER_VIAS = ['intro', 'move_in'] as const;
export type OfferVia = (typeof OFFER_VIAS)[number];

export type StageRequest =
  | {
      action: 'enter';
      purpose: StagePurpose;
      characterId: string;
      openedFrom?: EditorOpenedFrom;
    }
  /** With `reveal`, the window makes way for the desktop. */
  | { action: 'exit'; reveal: boolean }
  | { action: 'reveal'; purpose: StagePurpose; characterId: string }
  | { action: 'minimize_others'; surface: MinimizeSurface; reveal?: boolean };

export type StageError =
  'no_window' | 'busy' | 'native_fullscreen' | 'disabled' | 'unsupported' | 'failed';

export type StageAnswer =
  | {
      ok: true;
      /** The display's area in the window's coordinates, once the window covers the desktop. */
      frame?: Rect;
      /** How many windows were minimized, if known. */
      minimized?: number;
    }
  | { ok: false; error: StageError };

/** Asks the main window to open the editor of a companion's room. */
export interface RoomEditorRequest {
  characterId: string;
  openedFrom: EditorOpenedFrom;
  /** Whether to open it over the desktop instead of in the window. */
  desktop: boolean;
}
