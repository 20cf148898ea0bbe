import { useLayoutEffect } from 'react';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { viewportToCanvas } from '#shared/rooms/drawing/viewport';
import type { Box } from '#shared/rooms/manifest';
import { placementRegions } from '#shared/rooms/placement/regions';
import { shownPanel, useEditorStore, useRoom } from '../editorStore';
import { slotBox } from './outlines';
import { freeWidth, placementPanelSide, sideBeside } from './panelSide';
import { useStageStore } from './stageStore';

/** Returns the side of the panels, away from the item being placed. */
export const usePanelSide = () => useStageStore((stage) => stage.panelSide);

/** Returns the part of the room that the open panel doesn't cover. */
export function uncoveredRoom(): Box | undefined {
  const { viewport, panelSide } = useStageStore.getState();
  if (viewport.scale === 0) return undefined;
  const [from, to] = freeWidth(panelSide, innerWidth);
  const [left, top] = viewportToCanvas(viewport, from, 0);
  const [right, bottom] = viewportToCanvas(viewport, to, innerHeight);
  return [left, top, right - left, bottom - top];
}

/**
 * Chooses the panels' side when the items panel opens or the window changes, but not while items
 * are added. Panels also move off a piece that the user has just clicked or dragged.
 */
export function useSettledPanelSide(): void {
  const { manifest, state, time } = useRoom();
  const viewport = useStageStore((stage) => stage.viewport);
  const isPlacing = useEditorStore(
    (editor) => editor.login === null && shownPanel(editor) === 'items',
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: changes of the room don't move the panels
  useLayoutEffect(() => {
    const panelSide = isPlacing
      ? placementPanelSide(placementRegions(manifest, state), state, viewport, innerWidth)
      : 'left';
    useStageStore.setState({ panelSide });
  }, [isPlacing, viewport, manifest]);

  const item = useEditorStore((editor) => editor.item);
  const dragPhase = useEditorStore(({ carried }) => carried?.phase);
  const section = useEditorStore((editor) => editor.section);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the user's own actions move the panels
  useLayoutEffect(() => {
    const chosen = item === null ? undefined : state.items[item];
    const { outlines } = useStageStore.getState();
    const piece = section && slotBox(roomDrawPlan(manifest, state, time), outlines, section.slot);
    const x = piece ? piece[0] + piece[2] / 2 : isPlacing && chosen?.x;
    if (typeof x !== 'number') return;
    const windowX = viewport.left + x * viewport.scale;
    useStageStore.setState(({ panelSide }) => ({
      panelSide: sideBeside(panelSide, windowX, innerWidth),
    }));
  }, [dragPhase, section, isPlacing, viewport]);
}
