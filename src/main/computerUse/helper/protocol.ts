import type { Rect } from '#shared/entrance/rect';

// What the input helper and the program say to each other. Places are in the desktop's points: from the
// top left corner of the main display, down and to the right.

export interface WindowInfo {
  id: number;
  pid: number;
  /** 0 for usual windows; menus, panels and the like lie above them. */
  layer: number;
  alpha: number;
  bounds: Rect;
  onScreen: boolean;
  /** The program that it belongs to. */
  owner?: string;
  /** Only with the grant to record the screen. */
  title?: string;
}

export interface DisplayInfo {
  id: number;
  bounds: Rect;
  /** Pixels of the device for a point. */
  scale: number;
  main: boolean;
}

export interface AppInfo {
  pid: number;
  bundleId?: string;
  name?: string;
}

export interface Frontmost extends Partial<AppInfo> {
  /** The frontmost usual window, and whose it is. */
  topWindowPid?: number;
  topWindowId?: number;
}

/** Something in a window, as its program tells assistive technology. */
export interface AxNode {
  /** How deep it lies, and where its parent is in the same list; -1 for a window. */
  depth: number;
  parent: number;
  role?: string;
  subrole?: string;
  title?: string;
  description?: string;
  placeholder?: string;
  /** Never that of a password. */
  value?: string;
  frame?: Rect;
  enabled?: boolean;
  focused?: true;
}

export type FocusedElement = AxNode & { role: string; pid?: number };

/** A text that was read from a picture. */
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
  /** The only windows that are shown. */
  windowIds?: readonly number[];
  /** Processes whose windows are left out, if `windowIds` doesn't name any. */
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
  /** What it really shows. */
  rect: Rect;
  displayId: number;
  timing: { contentMs?: number; captureMs?: number; encodeMs?: number; ocrMs?: number };
  /** The picture in 32 x 18 greys, two hexadecimal digits each. */
  thumb?: string;
  ocr?: OcrBox[];
}

/**
 * The only place where the helper acts. Keys go only to the window that had the focus when it was
 * last looked at, so that none land in one that has popped up since.
 */
export interface ActPlace {
  pid: number;
  windowId: number;
  /** Windows that let clicks through: what counts is what lies below them. */
  through: readonly number[];
}

export const MODIFIERS = ['cmd', 'shift', 'alt', 'ctrl', 'fn'] as const;
export type Modifier = (typeof MODIFIERS)[number];
export type Button = 'left' | 'right' | 'middle';

/** What the helper does with mouse and keyboard, one after another. */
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
  /** In notches of the wheel: up and to the left are positive. */
  | { cmd: 'scroll'; x: number; y: number; dx?: number; dy?: number }
  | { cmd: 'key'; key: string; modifiers?: readonly Modifier[]; repeat?: number }
  | { cmd: 'key_down' | 'key_up'; key: string }
  | { cmd: 'hold'; key: string; ms?: number }
  | { cmd: 'type'; text: string }
  | { cmd: 'wait'; ms?: number };

/** What the user did by themselves while the helper watched for it. */
export interface UserInput {
  kind: 'key' | 'mouse';
  source: string;
  ago: number;
}

/** Everything else that it is asked, and what it answers. */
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
  /** Releases everything and ends, without an answer. */
  end: { args: object; reply: never };
}

/** How an action's failure begins when text would go to a password field. */
export const SECURE_INPUT_ERROR = 'refused: secure input';
/** What the failure of an action has in it when the user took over. */
export const USER_INPUT_ERROR = 'cancelled: user input';
