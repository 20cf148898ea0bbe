import type { CSSProperties, ReactElement, ReactNode } from 'react';
import type { Rect } from '#shared/entrance/rect';
import type { RoomOverlay } from '#shared/rooms/drawing/overlay';
import type { RoomViewport } from '#shared/rooms/drawing/viewport';
import type { RoomManifest } from '#shared/rooms/manifest';
import type { RoomTime } from '#shared/rooms/names';
import type { RoomState } from '#shared/rooms/state';
import type { Resolve, RoomFileError } from '../draw/files';

/** The companion's position, in pixels of the scene. `y` is at her feet. */
export interface AvatarSlot {
  x: number;
  y: number;
  height: number;
  scale: number;
  /** The time of day that lights the companion. */
  time: RoomTime;
  fps: number;
}

export interface WidgetEdit {
  selected?: string | null;
  /** The position of the widget that is being dragged. */
  moving?: { id: string; x: number; y: number } | null;
}

export interface RoomCanvasProps {
  manifest: RoomManifest;
  state: RoomState;
  /** Keep its identity while the pack stays the same: a new function reloads everything. */
  resolveUrl: Resolve;
  fit?: 'cover' | 'contain';
  /** Lays the room out around the companion, as on the desktop. Replaces `fit`. */
  stage?: { height: number; maxHeight: number };
  /** The part of the component for which the room is laid out. The room still fills the rest. */
  frame?: Rect | null;
  /** The maximum frame rate. 0 stops all movement. */
  fps?: number;
  clock?: () => Date;
  /** How long the fade from one time of day to another takes. */
  fadeMs?: number;
  avatar?: ReactElement | ((slot: AvatarSlot) => ReactNode);
  /** Set while widgets are being edited. */
  widgetEdit?: WidgetEdit;
  /**
   * Content that the user drags over the room, in pixels of the room's picture. `--room-light` is
   * the room's lighting.
   */
  held?: ReactNode;
  /** Like `held`, but behind the companion. */
  behindHer?: ReactNode;
  /** Content on top of the room. */
  children?: ReactNode;
  /** A description for screen readers. */
  'aria-label'?: string;
  className?: string;
  style?: CSSProperties;
  /** Called when a room is first shown. */
  onReady?: () => void;
  /**
   * Called with the room that is on the screen from this frame on. A plain one comes without its
   * pieces.
   */
  onShown?: (state: RoomState) => void;
  onError?: (error: RoomFileError) => void;
  onOverlay?: (overlay: RoomOverlay) => void;
  onLayout?: (viewport: RoomViewport) => void;
}
