import { placementRegions } from '#shared/rooms/placement/regions';
import { shownPanel, useEditorStore, useRoom } from '../editorStore';
import { placementPanelSide } from './panelSide';
import { useStageStore } from './stageStore';

/** Where the panels stand: out of the way of what is being placed. */
export function usePanelSide() {
  const { manifest, state } = useRoom();
  const viewport = useStageStore((stage) => stage.viewport);
  const isPlacing = useEditorStore((now) => now.login === null && shownPanel(now) === 'items');
  if (!isPlacing) return 'left';
  return placementPanelSide(placementRegions(manifest, state), state, viewport, innerWidth);
}
