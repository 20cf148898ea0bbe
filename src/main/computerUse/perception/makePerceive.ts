/*
 * Collects what is needed to describe one picture and hands it to perceive. Each call first asks
 * for the windows, the displays and the program in front, derives from them which process to look
 * into, and then reads that process's tree and the keyboard focus side by side. If the tree or the
 * focus can't be read, the description just has less in it. An aborted signal at that point, or a
 * failure of the first three requests, rejects the call.
 */
import type { Frame } from '../frame';
import type { Executor } from '../helper/executor';
import type { FocusedElement } from '../helper/protocol';
import { sharedWindows } from '../scope/sharedWindows';
import { type ShareTarget, targetRect } from '../target';
import { type Perception, perceive } from './perceive';

const MAX_NODES = 600;

interface Options {
  executor: Pick<Executor, 'windows' | 'displays' | 'frontmost' | 'axDump' | 'axFocused'>;
  target: ShareTarget;
  /** The program's own processes. */
  ownPids: () => ReadonlySet<number>;
  log: (line: string) => void;
  maxNodes?: number;
}

export type Perceive = (
  frame: Frame,
  signal: AbortSignal,
  hints?: { afterTyping?: boolean },
) => Promise<Perception>;

/**
 * Returns a function that describes a picture with its texts and the window's accessibility tree.
 */
export function makePerceive(options: Options): Perceive {
  const { executor, target, ownPids, log, maxNodes = MAX_NODES } = options;

  const treeOf = async (
    pid: number | undefined,
    windowIds: readonly number[] | undefined,
    signal: AbortSignal,
  ) => {
    if (pid === undefined) return [];
    try {
      return await executor.axDump(pid, { maxNodes, windowIds }, signal);
    } catch (error) {
      // Comes before the log line, so that a cancelled call ends with the abort instead of passing
      // for a program without elements.
      signal.throwIfAborted();
      log(`ax_dump failed: ${(error as Error).message}`);
      return [];
    }
  };
  const focusOf = async (signal: AbortSignal): Promise<FocusedElement | undefined> => {
    try {
      return await executor.axFocused(signal);
    } catch {
      signal.throwIfAborted();
      return undefined;
    }
  };

  return async (frame, signal, { afterTyping = false } = {}) => {
    const [windows, displays, front] = await Promise.all([
      executor.windows(),
      executor.displays(),
      executor.frontmost(),
    ]);
    const describeTarget = () => {
      if (target.kind === 'window') {
        const window = windows.find(({ id }) => id === target.windowId);
        // The process known from the target stands in if the window is no longer listed.
        const pid = window?.pid ?? target.pid;
        return { pid, appName: window?.owner, windowTitle: window?.title };
      }
      const pid = front.pid ?? front.topWindowPid;
      // If the program itself is in front, its tree isn't read. Its name is still passed on.
      const isOwn = pid !== undefined && ownPids().has(pid);
      return { pid: isOwn ? undefined : pid, appName: front.name };
    };
    const { pid, ...names } = describeTarget();
    const windowIds =
      target.kind === 'window'
        ? sharedWindows(windows, target.windowId).map(({ id }) => id)
        : undefined;
    const [nodes, focus] = await Promise.all([treeOf(pid, windowIds, signal), focusOf(signal)]);
    // Ignore fields of other windows, because the user hasn't shared them.
    const isOther =
      windowIds &&
      (focus?.pid !== pid ||
        (front.topWindowPid === pid && !windowIds.includes(front.topWindowId ?? 0)));
    // Without a shared window, windowIds is undefined and the focus is kept, whichever program has
    // it.
    const focused = isOther ? undefined : focus;
    return perceive({
      ...names,
      frame,
      targetRect: targetRect({ target, windows, displays }) ?? frame.rect,
      nodes,
      ocr: frame.ocr ?? [],
      focused,
      afterTyping,
    });
  };
}
