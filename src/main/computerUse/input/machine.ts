import type { Point } from '../../kezlink/host/geometry';
import type {
  AppInfo,
  AxNode,
  Button,
  DisplayInfo,
  FocusedElement,
  Frontmost,
  Modifier,
  Permissions,
  Screenshot,
  ScreenshotRequest,
  UserInput,
  WindowInfo,
} from '../helper/protocol';

/** Who gets what is typed now. */
export interface KeyFocus {
  pid?: number;
  windowId?: number;
  /** A password field has it, or the system protects all keys. */
  isSecret: boolean;
}

export interface ElementLimits {
  windowIds?: readonly number[] | undefined;
  maxNodes: number;
  maxDepth: number;
}

/** What a system offers to act and to look around. None of it waits for anything. */
export interface Machine {
  permissions(prompt: boolean): Permissions;

  /** With a button held, this is a drag. */
  movePointer(to: Point, held: Button | undefined, modifiers: readonly Modifier[]): void;
  pressButton(
    button: Button,
    isDown: boolean,
    at: Point,
    nthClick: number,
    modifiers: readonly Modifier[],
  ): void;
  /** Turns the wheel by one notch each way, or by none. */
  turnWheel(at: Point, dx: number, dy: number, modifiers: readonly Modifier[]): void;
  pressKey(key: string, isDown: boolean, modifiers: readonly Modifier[]): void;
  /** `held` are the modifiers that are down afterwards. */
  pressModifier(key: Modifier, isDown: boolean, held: readonly Modifier[]): void;
  typeCharacter(character: string): void;

  cursor(): Point;
  displays(): DisplayInfo[];
  /** Those on the screen, from front to back. */
  windows(): WindowInfo[];
  app(pid: number): AppInfo | null;
  frontmost(): Frontmost;
  keyFocus(): KeyFocus;
  focused(): FocusedElement | null;
  /** A program's windows, or only the named ones, and all that is in them, from the outside in. */
  elements(pid: number, limits: ElementLimits): Promise<AxNode[]>;
  screenshot(request: ScreenshotRequest): Promise<Screenshot>;

  /** From now on `userInput` tells of what the user does; fails where nothing can be heard. */
  startWatching(): Promise<void>;
  stopWatching(): void;
  /** What the user did first since `startWatching`, and this process didn't. */
  userInput(): Pick<UserInput, 'kind' | 'source'> | null;
  /** Ends what would keep the process running. */
  close(): void;
}
