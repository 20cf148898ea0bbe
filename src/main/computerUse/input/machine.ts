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

/** Where typed text would go. */
export interface KeyFocus {
  pid?: number;
  windowId?: number;
  /** A password field has the focus, or the system protects all keys. */
  isSecret: boolean;
}

export interface ElementLimits {
  windowIds?: readonly number[] | undefined;
  maxNodes: number;
  maxDepth: number;
}

/** What the input helper needs from the operating system. None of these functions blocks. */
export interface Machine {
  permissions(prompt: boolean): Permissions;

  /** Moves the pointer, or drags if a button is held. */
  movePointer(to: Point, held: Button | undefined, modifiers: readonly Modifier[]): void;
  pressButton(
    button: Button,
    isDown: boolean,
    at: Point,
    nthClick: number,
    modifiers: readonly Modifier[],
  ): void;
  /** Turns the wheel by at most one notch in each direction. */
  turnWheel(at: Point, dx: number, dy: number, modifiers: readonly Modifier[]): void;
  pressKey(key: string, isDown: boolean, modifiers: readonly Modifier[]): void;
  /** `held` are the modifiers that are down afterwards. */
  pressModifier(key: Modifier, isDown: boolean, held: readonly Modifier[]): void;
  typeCharacter(character: string): void;

  cursor(): Point;
  displays(): DisplayInfo[];
  /** Returns the visible windows, from front to back. */
  windows(): WindowInfo[];
  app(pid: number): AppInfo | null;
  frontmost(): Frontmost;
  keyFocus(): KeyFocus;
  focused(): FocusedElement | null;
  /**
   * Returns the elements of a program's windows, parents first. `windowIds` selects some of the
   * windows.
   */
  elements(pid: number, limits: ElementLimits): Promise<AxNode[]>;
  screenshot(request: ScreenshotRequest): Promise<Screenshot>;

  /** Starts recording the user's input for `userInput`. Rejects if that isn't possible. */
  startWatching(): Promise<void>;
  stopWatching(): void;
  /** Returns the user's first input since `startWatching`. */
  userInput(): Pick<UserInput, 'kind' | 'source'> | null;
  /** Ends everything that would keep the process running. */
  close(): void;
}
