import { type ComponentType, lazy, Suspense } from 'react';
import { type Message, msg } from '#shared/i18n/message';
import { DstLaunchPanel } from '../games/dontstarve/DstLaunchPanel';
import { DstDashboardPanel } from '../games/dontstarve/dashboard/DstDashboardPanel';
import { McDashboardPanel } from '../games/minecraft/dashboard/McDashboardPanel';
import { McLaunchPanel } from '../games/minecraft/McLaunchPanel';
import { StardewDashboardPanel } from '../games/stardew/dashboard/StardewDashboardPanel';
import { StardewLaunchPanel } from '../games/stardew/StardewLaunchPanel';

interface PanelProps {
  characterId: string;
  /** The companion is reading or typing. */
  isWriting: boolean;
  /** The game covers the chat and the companion's portrait beside it. */
  isChatHidden: boolean;
}

/**
 * A game's panel above the chat. Its lowest 56 pixels are covered by the controls. `@container
 * game` has its size.
 */
export interface Pane {
  /** Only if it differs from the game's name. */
  name?: Message;
  panel: ComponentType<PanelProps>;
  /** Replaces the panel while the companion is in the game. Its height follows its content. */
  dashboard?: ComponentType<PanelProps>;
}

/** Loads a panel when it first opens. */
function lazyPanel(load: () => Promise<{ default: ComponentType<PanelProps> }>) {
  const Panel = lazy(load);
  return (props: PanelProps) => (
    <Suspense>
      <Panel {...props} />
    </Suspense>
  );
}

/** By game. Games with a screen of their own are missing. */
export const PANES: Readonly<Partial<Record<string, Pane>>> = {
  minecraft: { panel: McLaunchPanel, dashboard: McDashboardPanel },
  stardew: { panel: StardewLaunchPanel, dashboard: StardewDashboardPanel },
  dontstarve: { panel: DstLaunchPanel, dashboard: DstDashboardPanel },
  chess: { panel: lazyPanel(() => import('../chess/ChessPanel')) },
  'chess-replay': {
    name: msg('Chess replay'),
    panel: lazyPanel(() => import('../chess/ChessReplay')),
  },
};
