import type { Rect } from '#shared/entrance/rect';
import type { Touch } from '../commands';
import type { Executor } from '../helper/executor';
import type { ShareTarget } from '../target';
import { checkScope, type ScopeResult, topWindowAt } from './checkScope';

interface Options {
  executor: Pick<Executor, 'windows' | 'displays' | 'frontmost' | 'app'>;
  target: ShareTarget;
  /** The program's own processes. */
  ownPids: () => ReadonlySet<number>;
  /** The program's windows that let clicks through. */
  passThroughIds?: () => ReadonlySet<number>;
  /** Where the user can stop the companion. */
  ownControls?: () => readonly Rect[];
}

export type Scope = (touch: Touch) => Promise<ScopeResult>;

/** Returns a function that checks whether an action stays inside what the user shared. */
export function makeScope(options: Options): Scope {
  const { executor, target, ownPids } = options;
  const { passThroughIds = () => new Set(), ownControls = () => [] } = options;
  const bundleIds = new Map<number, string | undefined>();

  const loadBundleId = async (pid: number) => {
    if (bundleIds.has(pid)) return;
    const app = await executor.app(pid).catch(() => undefined);
    bundleIds.set(pid, app?.bundleId);
  };

  return async (touch) => {
    const [windows, displays, frontmost] = await Promise.all([
      executor.windows(),
      executor.displays(),
      touch.keyboard ? executor.frontmost() : {},
    ]);
    const through = passThroughIds();
    if (target.kind === 'screen') {
      const tops = touch.points.map((point) => topWindowAt(windows, through, point)?.pid);
      await Promise.all([...new Set(tops)].map((pid) => pid !== undefined && loadBundleId(pid)));
    }
    return checkScope(
      {
        target,
        windows,
        displays,
        frontmost,
        ownPids: ownPids(),
        passThroughIds: through,
        ownControls: ownControls(),
        bundleIdOf: (pid) => bundleIds.get(pid),
      },
      touch,
    );
  };
}
