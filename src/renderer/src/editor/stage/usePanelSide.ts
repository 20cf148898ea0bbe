import { useLayoutEffect } from 'react';
import { placementRegions } from '#shared/rooms/placement/regions';
import { shownPanel, useEditorStore, useRoom } from '../editorStore';
import { placementPanelSide } from './panelSide';
import { useStageStore } from './stageStore';

/** Where the panels stand: out of the way of what is being placed. */
export const usePanelSide = () => useStageStore((stage) => stage.panelSide);

/** Chooses that side when the items open or the window changes, and not while things are added. */
export function useSettledPanelSide(): void {
  const { manifest, state } = useRoom();
  const viewport = useStageStore((stage) => stage.viewport);
  const isPlacing = useEditorStore((now) => now.login === null && shownPanel(now) === 'items');
  // biome-ignore lint/correctness/useExhaustiveDependencies: the room may change without it
  useLayoutEffect(() => {
    const panelSide = isPlacing
      ? placementPanelSide(placementRegions(manifest, state), state, viewport, innerWidth)
      : 'left';
    useStageStore.setState({ panelSide });
  }, [isPlacing, viewport, manifest]);
}
