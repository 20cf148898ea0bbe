import { useEffect } from 'react';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { useEditorStore, useRoom } from '../editorStore';
import { outlinesOf } from './outlines';
import styles from './Stage.module.css';
import { useStageStore } from './stageStore';
import { usePointer } from './usePointer';
import { useSelectedBox } from './useSelectedBox';
import { widgetLayer } from './widgetLayer';

/** The room as something to take hold of. */
export function Stage() {
  useOutlines();
  const isCarrying = useEditorStore((now) => now.carried?.phase === 'lifted');
  const isBusy = useStageStore(({ outlines }) => outlines.size === 0);
  const selected = useSelectedBox();
  return (
    <div
      className={styles.stage}
      data-carrying={isCarrying || undefined}
      aria-busy={isBusy}
      {...usePointer()}
    >
      {selected && <div className={styles.selected} style={selected} />}
      <WidgetGuides />
    </div>
  );
}

/** Keeps the outlines of what the room shows. */
function useOutlines() {
  const { pack, manifest, state, time } = useRoom();
  useEffect(() => {
    let isNewest = true;
    const plan = roomDrawPlan(manifest, state, time);
    void outlinesOf(plan, pack.resolve).then((outlines) => {
      if (isNewest) useStageStore.setState({ outlines });
    });
    return () => {
      isNewest = false;
    };
  }, [pack, manifest, state, time]);
}

/** The lines that a dragged widget was drawn to. */
function WidgetGuides() {
  const widget = useStageStore((stage) => stage.widget);
  const layer = widget && widgetLayer();
  if (!layer) return null;
  const { left, top, width, height } = layer;
  const { guideX, guideY } = widget;
  return (
    <>
      {guideX !== undefined && (
        <div className={styles.guide} style={{ left: left + guideX * width, top, height }} />
      )}
      {guideY !== undefined && (
        <div className={styles.guide} style={{ top: top + guideY * height, left, width }} />
      )}
    </>
  );
}
