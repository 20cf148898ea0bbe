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
  /** Her answer to the user is still to come. */
  isWriting: boolean;
  /** The game lies over the chat, and over her place beside it. */
  isChatHidden: boolean;
}

/**
 * What stands above the chat. The lowest 56 pixels are for the row of controls, and `@container game`
 * tells a panel how large it is.
 */
export interface Pane {
  /** Where it isn't the game's. */
  name?: Message;
  panel: ComponentType<PanelProps>;
  /** In place of it while she is in a game elsewhere; as high as what it shows. */
  dashboard?: ComponentType<PanelProps>;
}

/** Its parts load when it opens. */
function late(load: () => Promise<{ default: ComponentType<PanelProps> }>) {
  const Panel = lazy(load);
  return (props: PanelProps) => (
    <Suspense>
      <Panel {...props} />
    </Suspense>
  );
}

/** By game. What has a screen of its own isn't here. */
export const PANES: Readonly<Partial<Record<string, Pane>>> = {
  minecraft: { panel: McLaunchPanel, dashboard: McDashboardPanel },
  stardew: { panel: StardewLaunchPanel, dashboard: StardewDashboardPanel },
  dontstarve: { panel: DstLaunchPanel, dashboard: DstDashboardPanel },
  chess: { panel: late(() => import('../chess/ChessPanel')) },
  'chess-replay': { name: msg('Chess replay'), panel: late(() => import('../chess/ChessReplay')) },
};
