/*
 * Renders the layer above the room that takes pointer and keyboard input. An effect turns the
 * current room into a draw plan, loads the outlines of its pictures and puts them in the stage
 * store. The item buttons and the selection frame get their boxes from those outlines and the
 * viewport, and the pointer handlers pick by the same outlines. Until the first outlines arrive,
 * the buttons exist but have no position.
 */
import { useEffect } from 'react';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { findItem } from '#shared/rooms/resolve';
import { useT } from '../../i18n/lang';
import { selectItem, useEditorStore, useRoom } from '../editorStore';
import { packWords } from '../packWords';
import { outlinesOf } from './outlines';
import { RoomAnnouncer } from './RoomAnnouncer';
import styles from './Stage.module.css';
import { useStageStore } from './stageStore';
import { useItemBoxes, useSelectedBox } from './useItemBoxes';
import { usePointer } from './usePointer';
import { widgetLayer } from './widgetLayer';

/** The layer over the room that selects and moves things. */
export function Stage() {
  useOutlines();
  const isCarrying = useEditorStore((editor) => editor.carried?.phase === 'lifted');
  // Later loads replace the old map in one step, so the layer isn't busy again while a changed
  // room loads.
  const isBusy = useStageStore(({ outlines }) => outlines.size === 0);
  const selected = useSelectedBox();
  const t = useT();
  return (
    <div
      // In a toolbar, screen readers pass on the arrow keys, which move the selected item.
      role="toolbar"
      aria-label={t('Things in the room')}
      className={styles.stage}
      data-carrying={isCarrying || undefined}
      aria-busy={isBusy}
      {...usePointer()}
    >
      <Items />
      {selected && <div className={styles.selected} style={selected} />}
      <WidgetGuides />
      <RoomAnnouncer />
    </div>
  );
}

/** Buttons that make the items reachable by keyboard. The pointer finds items by their pixels. */
function Items() {
  const t = useT();
  const { manifest, state } = useRoom();
  const boxes = useItemBoxes();
  const selected = useEditorStore((editor) => editor.item);
  return state.items.map((item, index) => {
    // An item whose id the manifest doesn't know gets no button, but it still counts, so `index`
    // stays the position in `state.items`.
    const name = findItem(manifest, item.id)?.name;
    // The index keeps keys distinct when two items share an id.
    const key = `${index} ${item.id}`;
    return (
      name && (
        <button
          key={key}
          type="button"
          className={styles.item}
          style={boxes[index] ?? undefined}
          aria-label={t(packWords(name))}
          aria-pressed={index === selected}
          onClick={() => selectItem(index)}
        />
      )
    );
  });
}

/** Loads the outlines of all visible pieces. */
function useOutlines() {
  const { pack, manifest, state, time } = useRoom();
  useEffect(() => {
    // Loads can finish out of order. The cleanup clears this flag, so a slow load for an older
    // room can't overwrite newer outlines.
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

/** The guide lines that a dragged widget has snapped to. */
function WidgetGuides() {
  const widget = useStageStore((stage) => stage.widget);
  const layer = widget && widgetLayer();
  if (!layer) return null;
  const { left, top, width, height } = layer;
  // Guides are fractions of the layer: with left 100 and width 800, a `guideX` of 0.5 draws a line
  // at 500. Zero is a valid guide, hence the checks for `undefined`.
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
