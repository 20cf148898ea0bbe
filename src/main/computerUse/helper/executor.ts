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

/** Acts on the user's desktop and observes it. `MacInputHelper` does this, and tests replace it. */
export interface Executor {
  /** Runs a command after the earlier ones. An abort interrupts it. */
  act(command: ActCommand, signal: AbortSignal): Promise<{ ms: number }>;
  /** Cancels the running and the waiting commands, and releases all keys and buttons. */
  cancel(): Promise<void>;
  releaseAll(): Promise<void>;
  /**
   * Watches for the user's own input, and allows commands in `place` until there is some. `null`
   * ends both. The mode is "tap" if watching works.
   */
  watch(place: ActPlace | null): Promise<{ mode?: string }>;
  /** Returns a function that removes the listener. */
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
