import type { CSSProperties, ReactElement, ReactNode } from 'react';
import type { Rect } from '#shared/entrance/rect';
import type { RoomOverlay } from '#shared/rooms/drawing/overlay';
import type { RoomViewport } from '#shared/rooms/drawing/viewport';
import type { RoomManifest } from '#shared/rooms/manifest';
import type { RoomTime } from '#shared/rooms/names';
import type { RoomState } from '#shared/rooms/state';
import type { Resolve, RoomFileError } from '../draw/files';

/** Where she stands, in pixels of the scene; `y` is where her feet are. */
export interface AvatarSlot {
  x: number;
  y: number;
  height: number;
  scale: number;
  /** The light that she stands in. */
  time: RoomTime;
  fps: number;
}

export interface WidgetEdit {
  selected?: string | null;
  /** Where the widget is that is being dragged. */
  moving?: { id: string; x: number; y: number } | null;
}

export interface RoomCanvasProps {
  manifest: RoomManifest;
  state: RoomState;
  /** Keep it the same while the pack is: another one loads everything anew. */
  resolveUrl: Resolve;
  fit?: 'cover' | 'contain';
  /** Lays the room out around her, as on the desktop; takes the place of `fit`. */
  stage?: { height: number; maxHeight: number };
  /** The part of the component that the room is laid out for; it still fills the rest. */
  frame?: Rect | null;
  /** The most pictures a second; 0 stands still. */
  fps?: number;
  clock?: () => Date;
  /** How long a jump from one time of day to another takes. */
  fadeMs?: number;
  avatar?: ReactElement | ((slot: AvatarSlot) => ReactNode);
  /** Given while widgets are being edited. */
  widgetEdit?: WidgetEdit;
  /** What is held over the room; places are in pixels of its picture, `--room-light` is its light. */
  held?: ReactNode;
  /** The same, but she stands before it. */
  behindHer?: ReactNode;
  /** What lies on the room. */
  children?: ReactNode;
  /** What the picture shows, for whoever can't see it. */
  'aria-label'?: string;
  className?: string;
  style?: CSSProperties;
  /** The first picture of a room is up. */
  onReady?: () => void;
  /** Tells which room is on screen from this very picture on; a plain one is told without its pieces. */
  onShown?: (state: RoomState) => void;
  onError?: (error: RoomFileError) => void;
  onOverlay?: (overlay: RoomOverlay) => void;
  onLayout?: (viewport: RoomViewport) => void;
}
