import { useMemo } from 'react';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { useEditorStore, useRoom } from '../editorStore';
import { itemBox } from './outlines';
import { useStageStore } from './stageStore';

/** A rectangle in the window. */
export interface WindowBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Returns each item's place in the window; `null` until its picture is loaded. */
export function useItemBoxes(): (WindowBox | null)[] {
  const { manifest, state, time } = useRoom();
  const outlines = useStageStore((stage) => stage.outlines);
  const { scale, left, top } = useStageStore((stage) => stage.viewport);
  return useMemo(() => {
    const plan = roomDrawPlan(manifest, state, time);
    return state.items.map((_, index) => {
      const box = itemBox(plan, outlines, index);
      if (!box) return null;
      const [x, y, w, h] = box;
      return { left: left + x * scale, top: top + y * scale, width: w * scale, height: h * scale };
    });
  }, [manifest, state, time, outlines, scale, left, top]);
}

/** Returns the selected item's place; `null` while it is dragged. */
export function useSelectedBox() {
  const boxes = useItemBoxes();
  const item = useEditorStore((editor) => editor.item);
  const isCarried = useEditorStore(({ carried }) => carried?.phase === 'lifted');
  return item === null || isCarried ? null : (boxes[item] ?? null);
}
