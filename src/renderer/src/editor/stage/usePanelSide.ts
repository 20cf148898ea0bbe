import { useLayoutEffect } from 'react';
import { viewportToCanvas } from '#shared/rooms/drawing/viewport';
import type { Box } from '#shared/rooms/manifest';
import { placementRegions } from '#shared/rooms/placement/regions';
import { shownPanel, useEditorStore, useRoom } from '../editorStore';
import { freeWidth, placementPanelSide } from './panelSide';
import { useStageStore } from './stageStore';

/** Where the panels stand: out of the way of what is being placed. */
export const usePanelSide = () => useStageStore((stage) => stage.panelSide);

/** The part of the room that the open panel doesn't cover. */
export function uncoveredRoom(): Box | undefined {
  const { viewport, panelSide } = useStageStore.getState();
  if (viewport.scale === 0) return undefined;
  const [from, to] = freeWidth(panelSide, innerWidth);
  const [left, top] = viewportToCanvas(viewport, from, 0);
  const [right, bottom] = viewportToCanvas(viewport, to, innerHeight);
  return [left, top, right - left, bottom - top];
}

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
