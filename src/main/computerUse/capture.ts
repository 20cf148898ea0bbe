import { type Frame, type FrameBudget, planCapture } from './frame';
import type { Executor } from './helper/executor';
import { type ShareTarget, targetRect } from './target';

interface Options {
  executor: Pick<Executor, 'windows' | 'displays' | 'screenshot'>;
  target: ShareTarget;
  budget: FrameBudget;
  /** The program's own processes, whose windows aren't seen. */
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
    const asked = { ...plan, excludePids, cursor: true, quality, thumb: true, ocr: withOcr };
    return { ...(await executor.screenshot(asked, signal)), capturedAt: Date.now() };
  };
}
