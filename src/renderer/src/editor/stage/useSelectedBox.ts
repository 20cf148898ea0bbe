import { useMemo } from 'react';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { useEditorStore, useRoom } from '../editorStore';
import { itemBox } from './outlines';
import { useStageStore } from './stageStore';

/** Where the selected item is in the window, while it stands there. */
export function useSelectedBox() {
  const { manifest, state, time } = useRoom();
  const item = useEditorStore((now) => now.item);
  const isCarried = useEditorStore((now) => now.carried?.phase === 'lifted');
  const outlines = useStageStore((stage) => stage.outlines);
  const { scale, left, top } = useStageStore((stage) => stage.viewport);
  const box = useMemo(
    () => (item === null ? null : itemBox(roomDrawPlan(manifest, state, time), outlines, item)),
    [item, manifest, state, time, outlines],
  );
  if (!box || isCarried) return null;
  const [x, y, w, h] = box;
  return { left: left + x * scale, top: top + y * scale, width: w * scale, height: h * scale };
}
