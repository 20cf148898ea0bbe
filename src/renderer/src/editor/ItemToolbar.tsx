import { useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '#shared/numbers';
import {
  clampScale,
  flipItem,
  ITEM_SCALE_STEP,
  itemScaleRange,
  removeItem,
  scaleItem,
} from '#shared/rooms/edits';
import { currentTint, findItem, patternsFor } from '#shared/rooms/resolve';
import { Button } from '../components/Button';
import { FloatBar } from '../components/FloatBar';
import { PlusIcon, TrashIcon } from '../components/icons';
import { Popover } from '../components/Popover';
import { useT } from '../i18n/lang';
import { MinusIcon, MirrorIcon } from '../room/icons';
import { ItemLook } from './controls/PartLook';
import { edit, shownPanel, useEditorStore, useRoom } from './editorStore';
import styles from './ItemToolbar.module.css';
import { packWords } from './packWords';
import { naturalSize } from './stage/carrying';
import { freeWidth } from './stage/panelSide';
import { useSelectedBox, type WindowBox } from './stage/useItemBoxes';
import { usePanelSide } from './stage/usePanelSide';

const FROM_EDGE_PX = 16;
const GAP_PX = 14;
/** With less space above the item, the toolbar goes below it, clear of the top bar. */
const ROOM_ABOVE_PX = 152;

/** A toolbar beside the selected item. */
export function ItemToolbar() {
  const index = useEditorStore(({ item }) => item);
  const box = useSelectedBox();
  const { manifest, state } = useRoom();
  const item = index === null ? undefined : state.items[index];
  const component = findItem(manifest, item?.id);
  const free = useFreeWidth();
  const bar = useRef<HTMLDivElement>(null);
  const [width, setWidth] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each item has its own buttons
  useLayoutEffect(() => setWidth(bar.current?.offsetWidth ?? 0), [component, box === null]);
  if (index === null || !item || !component || !box) return null;

  const half = width / 2 + FROM_EDGE_PX;
  const [from, to] = free;
  const middle = clamp(box.left + box.width / 2, from + half, Math.max(from + half, to - half));
  const isAbove = box.top > ROOM_ABOVE_PX;
  const top = isAbove ? box.top - GAP_PX : box.top + box.height + GAP_PX;
  return (
    <div
      ref={bar}
      className={styles.place}
      style={{ left: middle, top, translate: isAbove ? '-50% -100%' : '-50%' }}
    >
      <Tools key={`${index}:${item.id}`} index={index} box={box} />
    </div>
  );
}

/** Returns the horizontal range of the window that no panel covers. */
function useFreeWidth(): [from: number, to: number] {
  const hasPanel = useEditorStore(shownPanel) !== null;
  const side = usePanelSide();
  return hasPanel ? freeWidth(side, innerWidth) : [0, innerWidth];
}

interface ToolsProps {
  index: number;
  /** The item's place in the window. */
  box: WindowBox;
}

function Tools({ index, box }: ToolsProps) {
  const t = useT();
  const { manifest, state } = useRoom();
  const item = state.items[index];
  const component = findItem(manifest, item?.id);
  if (!item || !component) return null;
  const natural = naturalSize(component, state);
  const range = itemScaleRange(manifest, state, index, natural);
  const scale = clampScale(item.scale ?? 1, range);
  const scaleBy = (step: number) =>
    edit((room) => scaleItem(manifest, room, index, (item.scale ?? 1) + step, natural));
  return (
    <FloatBar size="md" aria-label={t(packWords(component.name))}>
      <Button
        kind="quiet"
        icon={<MirrorIcon />}
        aria-label={t('Flip')}
        onClick={() => edit((room) => flipItem(room, index))}
      />
      <Button
        kind="quiet"
        icon={<MinusIcon />}
        aria-label={t('Smaller')}
        disabled={scale <= range[0]}
        onClick={() => scaleBy(-ITEM_SCALE_STEP)}
      />
      <Button
        kind="quiet"
        icon={<PlusIcon />}
        aria-label={t('Larger')}
        disabled={scale >= range[1]}
        onClick={() => scaleBy(ITEM_SCALE_STEP)}
      />
      <hr />
      {component.tintable && <Colour index={index} box={box} />}
      <Button
        kind="quiet"
        icon={<TrashIcon size={18} />}
        aria-label={t('Remove')}
        onClick={() => edit((room) => removeItem(room, index))}
      />
    </FloatBar>
  );
}

/** A button that opens the item's colours and pattern. The item stays visible. */
function Colour({ index, box }: ToolsProps) {
  const t = useT();
  const { manifest, state } = useRoom();
  const item = state.items[index];
  const component = findItem(manifest, item?.id);
  const tint = currentTint(component, item?.tint);
  const hasPatterns = component !== undefined && patternsFor(manifest, component).length > 0;
  const dot = <span className={styles.colour} style={{ background: tint ?? '#fff' }} />;
  return (
    <Popover
      width={hasPatterns ? 312 : undefined}
      side="right"
      align="center"
      anchor={{
        getBoundingClientRect: () => new DOMRect(box.left, box.top, box.width, box.height),
      }}
      aria-label={t('Color')}
      trigger={<Button kind="quiet" icon={dot} aria-label={t('Color')} />}
    >
      <ItemLook index={index} />
    </Popover>
  );
}
