import type { Rect } from '#shared/entrance/rect';

// Messages between the input helper and the main process. Coordinates are in points, from the top
// left corner of the main display.

export interface WindowInfo {
  id: number;
  pid: number;
  /** 0 for normal windows. Menus and panels have higher layers. */
  layer: number;
  alpha: number;
  bounds: Rect;
  onScreen: boolean;
  /** The name of the window's program. */
  owner?: string;
  /** Missing without permission to record the screen. */
  title?: string;
}

export interface DisplayInfo {
  id: number;
  bounds: Rect;
  /** Device pixels per point. */
  scale: number;
  main: boolean;
}

export interface AppInfo {
  pid: number;
  bundleId?: string;
  name?: string;
}

export interface Frontmost extends Partial<AppInfo> {
  /** The frontmost normal window and its process. */
  topWindowPid?: number;
  topWindowId?: number;
}

/** An element of a window, as its program describes it to assistive technology. */
export interface AxNode {
  /** The depth in the tree, and the parent's index in this list; -1 for windows. */
  depth: number;
  parent: number;
  role?: string;
  subrole?: string;
  title?: string;
  description?: string;
  placeholder?: string;
  /** Missing for password fields. */
  value?: string;
  frame?: Rect;
  enabled?: boolean;
  focused?: true;
}

export type FocusedElement = AxNode & { role: string; pid?: number };

/** A text that was recognised in a picture. */
export interface OcrBox extends Rect {
  text: string;
  confidence: number;
}

export interface Permissions {
  axTrusted: boolean;
  postEventAccess: boolean;
  screenCaptureAccess: boolean;
}

export interface Ready extends Permissions {
  version: string;
  pid: number;
}

export interface ScreenshotRequest {
  displayId?: number;
  rect?: Rect;
  /** In pixels. */
  width?: number;
  height?: number;
  /** If set, only these windows are captured. */
  windowIds?: readonly number[];
  /** Processes whose windows are left out. Ignored if `windowIds` is set. */
  excludePids?: readonly number[];
  cursor?: boolean;
  quality?: number;
  thumb?: boolean;
  ocr?: boolean;
  ocrAccurate?: boolean;
}

export interface Screenshot {
  /** A JPEG in base64. */
  data: string;
  mime: 'image/jpeg';
  width: number;
  height: number;
  /** The area that the picture really shows. */
  rect: Rect;
  displayId: number;
  timing: { contentMs?: number; captureMs?: number; encodeMs?: number; ocrMs?: number };
  /** A thumbnail of 32 x 18 grey values, with two hexadecimal digits each. */
  thumb?: string;
  ocr?: OcrBox[];
}

/**
 * The only window in which the helper acts. Keys go only to the window that had the focus at the
 * last look. A newer window gets none.
 */
export interface ActPlace {
  pid: number;
  windowId: number;
  /** Windows that let clicks through to those below them. */
  through: readonly number[];
}

export const MODIFIERS = ['cmd', 'shift', 'alt', 'ctrl', 'fn'] as const;
export type Modifier = (typeof MODIFIERS)[number];
export type Button = 'left' | 'right' | 'middle';

/** Commands for mouse and keyboard. They run one after another. */
export type ActCommand =
  | { cmd: 'move'; x: number; y: number }
  | {
      cmd: 'click';
      x: number;
      y: number;
      button?: Button;
      count?: number;
      modifiers?: readonly Modifier[];
    }
  | {
      cmd: 'drag';
      from: readonly [number, number];
      to: readonly [number, number];
      button?: Button;
      durationMs?: number;
      modifiers?: readonly Modifier[];
    }
  /** In notches of the wheel. Up and left are positive. */
  | { cmd: 'scroll'; x: number; y: number; dx?: number; dy?: number }
  | { cmd: 'key'; key: string; modifiers?: readonly Modifier[]; repeat?: number }
  | { cmd: 'key_down' | 'key_up'; key: string }
  | { cmd: 'hold'; key: string; ms?: number }
  | { cmd: 'type'; text: string }
  | { cmd: 'wait'; ms?: number };

/** The user's own input while the helper watched for it. */
export interface UserInput {
  kind: 'key' | 'mouse';
  source: string;
  ago: number;
}

/** All other requests, with their replies. */
export interface Queries {
  ping: { args: object; reply: Ready & { macos?: string } };
  permissions: { args: { prompt?: boolean }; reply: Permissions };
  frontmost: { args: object; reply: Frontmost };
  app: { args: { pid: number }; reply: { app: AppInfo | null } };
  windows: { args: object; reply: { windows: WindowInfo[] } };
  window: { args: { windowId: number }; reply: { window: WindowInfo | null } };
  displays: { args: object; reply: { displays: DisplayInfo[] } };
  cursor: { args: object; reply: { x: number; y: number } };
  keys: { args: object; reply: { keys: string[] } };
  screenshot: { args: ScreenshotRequest; reply: Screenshot };
  ax_dump: {
    args: { pid: number; windowIds?: readonly number[]; maxNodes?: number; maxDepth?: number };
    reply: { nodes: AxNode[]; ms: number };
  };
  ax_focused: { args: object; reply: { element: FocusedElement | Record<string, never> } };
  watch: {
    args: { enabled: boolean; place?: ActPlace };
    reply: { mode?: string };
  };
  cancel: { args: object; reply: object };
  release_all: { args: object; reply: object };
  /** Releases everything and exits without a reply. */
  end: { args: object; reply: never };
}

/** An action's error begins with this if text would go to a password field. */
export const SECURE_INPUT_ERROR = 'refused: secure input';
/** An action's error contains this if the user has taken over. */
export const USER_INPUT_ERROR = 'cancelled: user input';
