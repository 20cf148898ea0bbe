import type { ComponentType } from 'react';
import type { GameId } from '#shared/games/names';
import { DashboardPanel } from '../games/DashboardPanel';
import { LaunchPanel } from '../games/LaunchPanel';
import { McDashboardPanel } from '../games/minecraft/dashboard/McDashboardPanel';
import { McLaunchPanel } from '../games/minecraft/McLaunchPanel';

export interface PanelProps {
  characterId: string;
  /** Her answer to the user is still to come. */
  isWriting: boolean;
}

/** What stands above the chat. The lowest 56 pixels are for the row of controls. */
export interface Pane {
  panel: ComponentType<PanelProps>;
  /** In place of it while she is in a game elsewhere; as high as what it shows. */
  dashboard?: ComponentType<PanelProps>;
}

const summoned = (game: GameId): Pane => ({
  panel: ({ characterId }) => <LaunchPanel characterId={characterId} game={game} />,
  dashboard: ({ characterId }) => <DashboardPanel characterId={characterId} game={game} />,
});

/** By game. What has a screen of its own isn't here. */
export const PANES: Readonly<Partial<Record<string, Pane>>> = {
  minecraft: { panel: McLaunchPanel, dashboard: McDashboardPanel },
  stardew: summoned('stardew'),
  dontstarve: summoned('dontstarve'),
};
