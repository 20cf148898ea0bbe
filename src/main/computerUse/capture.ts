import { type Frame, type FrameBudget, planCapture } from './frame';
import type { Executor } from './helper/executor';
import { sharedWindows } from './scope/sharedWindows';
import { type ShareTarget, targetRect } from './target';

interface Options {
  executor: Pick<Executor, 'windows' | 'displays' | 'screenshot'>;
  target: ShareTarget;
  budget: FrameBudget;
  /** The program's own processes. Their windows are left out of a shared screen. */
  excludePids: readonly number[];
  quality?: number;
}

export type Capture = (withOcr: boolean, signal: AbortSignal) => Promise<Frame>;

/** Returns a function that captures what was shared, in the size that the model accepts. */
export function makeCapture(options: Options): Capture {
  const { executor, target, budget, excludePids, quality = 0.8 } = options;
  return async (withOcr, signal) => {
    const [windows, displays] = await Promise.all([executor.windows(), executor.displays()]);
    const rect = targetRect({ target, windows, displays });
    if (!rect) throw new Error('the shared window is no longer on screen');
    const plan = planCapture(rect, displays, budget);
    if (!plan) throw new Error('the shared window is off every display');
    // Leave out other windows above the shared one: they may show a password manager.
    const filter =
      target.kind === 'window'
        ? { windowIds: sharedWindows(windows, target.windowId).map(({ id }) => id) }
        : { excludePids };
    const request = { ...plan, ...filter, cursor: true, quality, thumb: true, ocr: withOcr };
    return { ...(await executor.screenshot(request, signal)), capturedAt: Date.now() };
  };
}
