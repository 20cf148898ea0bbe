import type {
  ActCommand,
  ActPlace,
  AppInfo,
  AxNode,
  DisplayInfo,
  FocusedElement,
  Frontmost,
  Permissions,
  Screenshot,
  ScreenshotRequest,
  UserInput,
  WindowInfo,
} from './protocol';

/** Hands and eyes on the user's desktop: what `MacInputHelper` does, and what tests play. */
export interface Executor {
  /** Does one thing, in its turn; an abort stops it where it is. */
  act(command: ActCommand, signal: AbortSignal): Promise<{ ms: number }>;
  /** Stops the action under way and those that wait, and releases what is held. */
  cancel(): Promise<void>;
  releaseAll(): Promise<void>;
  /**
   * Watches for the user's own input, and allows actions in this place until it comes. Null ends
   * both. The mode is "tap" where it works.
   */
  watch(place: ActPlace | null): Promise<{ mode?: string }>;
  /** The answer ends it. */
  onUserInput(listener: (input: UserInput) => void): () => void;
  screenshot(request: ScreenshotRequest, signal: AbortSignal): Promise<Screenshot>;
  axDump(
    pid: number,
    options: { windowIds?: readonly number[]; maxNodes?: number; maxDepth?: number },
    signal: AbortSignal,
  ): Promise<AxNode[]>;
  axFocused(signal: AbortSignal): Promise<FocusedElement | undefined>;
  /** From front to back. */
  windows(): Promise<WindowInfo[]>;
  displays(): Promise<DisplayInfo[]>;
  frontmost(): Promise<Frontmost>;
  app(pid: number): Promise<AppInfo | undefined>;
  permissions(prompt?: boolean): Promise<Permissions>;
}
