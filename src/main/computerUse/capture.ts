import { type Frame, type FrameBudget, planCapture } from './frame';
import type { Executor } from './helper/executor';
import { sharedWindows } from './scope/sharedWindows';
import { type ShareTarget, targetRect } from './target';

interface Options {
  executor: Pick<Executor, 'windows' | 'displays' | 'screenshot'>;
  target: ShareTarget;
  budget: FrameBudget;
  /** The program's own processes, whose windows aren't seen on a shared screen. */
  excludePids: readonly number[];
  quality?: number;
}

export type Capture = (withOcr: boolean, signal: AbortSignal) => Promise<Frame>;

/** Takes pictures of what was shared, as large as the model takes them. */
export function makeCapture(options: Options): Capture {
  const { executor, target, budget, excludePids, quality = 0.8 } = options;
  return async (withOcr, signal) => {
    const [windows, displays] = await Promise.all([executor.windows(), executor.displays()]);
    const rect = targetRect({ target, windows, displays });
    if (!rect) throw new Error('the shared window is no longer on screen');
    const plan = planCapture(rect, displays, budget);
    if (!plan) throw new Error('the shared window is off every display');
    // What lies over a shared window may be a password manager.
    const seen =
      target.kind === 'window'
        ? { windowIds: sharedWindows(windows, target.windowId).map(({ id }) => id) }
        : { excludePids };
    const asked = { ...plan, ...seen, cursor: true, quality, thumb: true, ocr: withOcr };
    return { ...(await executor.screenshot(asked, signal)), capturedAt: Date.now() };
  };
}
