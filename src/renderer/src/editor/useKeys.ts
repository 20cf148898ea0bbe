import { useEffect } from 'react';
import { nudgeItem, removeItem } from '#shared/rooms/edits';
import { findItem } from '#shared/rooms/resolve';
import { removeWidget, updateWidget } from '#shared/rooms/widgets/edits';
import { keyOf } from '../components/keys';
import {
  edit,
  endEditGesture,
  openPanel,
  requestClose,
  roomOf,
  saveRoom,
  selectItem,
  selectWidget,
  undoEdit,
  useEditorStore,
} from './editorStore';
import type { PanelId } from './panelNames';
import { naturalSize } from './stage/carrying';
import { widgetLayer } from './stage/widgetLayer';

const ARROWS: Record<string, readonly [number, number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};
/** How far an arrow key moves an item, in pixels of the room; with Shift four times as far. */
const NUDGE = 6;

const { getState: get } = useEditorStore;

/** Whoever writes, moves a slider or mixes a colour needs all keys, and a dialog has its own. */
const OWN_KEYS =
  'input:not([type=radio], [type=checkbox]), textarea, select, [data-own-keys], [aria-modal]';

/** The editor's keys, wherever the focus is. */
export function useKeys(): void {
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const isIn = (places: string) => (event.target as Element).closest?.(places);
      if (event.isComposing || isIn(OWN_KEYS)) return;
      // Undoing and saving go on where a colour or a piece has just been chosen.
      const isShortcut = event.ctrlKey || event.metaKey;
      if (!isShortcut && isIn(event.key in ARROWS ? 'input, [data-floating]' : '[data-floating]')) {
        return;
      }
      if (act(event)) event.preventDefault();
    };
    // Whatever had the focus, the arrow is let go.
    const onKeyUp = ({ key }: KeyboardEvent) => {
      if (key in ARROWS) endEditGesture();
    };
    window.addEventListener('keydown', onKeyDown);
    window.addEventListener('keyup', onKeyUp);
    return () => {
      window.removeEventListener('keydown', onKeyDown);
      window.removeEventListener('keyup', onKeyUp);
    };
  }, []);
}

/** Answers whether the key meant something here. */
function act(event: KeyboardEvent): boolean {
  const { key, shiftKey } = event;
  if (event.ctrlKey || event.metaKey) {
    const letter = keyOf(event);
    if (letter === 'S') void saveRoom();
    else if (letter === 'Z' && !shiftKey) undoEdit();
    else return false;
    return true;
  }
  if (key === 'Escape') {
    stepOut();
    return true;
  }
  const { item, widget } = get();
  const arrow = ARROWS[key];
  const isDelete = key === 'Delete' || key === 'Backspace';
  if ((!arrow && !isDelete) || (item === null && widget === null)) return false;
  if (item !== null)
    arrow ? pushItem(item, arrow, shiftKey) : edit((room) => removeItem(room, item));
  else if (widget !== null) arrow ? nudgeWidget(widget, arrow, shiftKey) : dropWidget(widget);
  return true;
}

/** Leaves what was entered last: a selection, then the panel, then the editor. */
function stepOut(): void {
  const { widget, item, panel, guide } = get();
  if (widget !== null) selectWidget(null);
  else if (item !== null) selectItem(null);
  else if (panel && !guide) leavePanel(panel);
  else requestClose();
}

function leavePanel(panel: PanelId): void {
  const hadFocus = document.activeElement !== document.body;
  openPanel(null);
  if (hadFocus) document.querySelector<HTMLElement>(`[data-opens="${panel}"]`)?.focus();
}

function pushItem(index: number, [dx, dy]: readonly [number, number], far: boolean): void {
  const room = roomOf(get());
  const component = room && findItem(room.manifest, room.state.items[index]?.id);
  if (!component) return;
  const step = far ? 4 * NUDGE : NUDGE;
  const natural = naturalSize(component, room.state);
  edit(
    (state) => nudgeItem(room.manifest, state, index, [dx * step, dy * step], natural),
    `nudge:${index}`,
  );
}

function nudgeWidget(id: string, [dx, dy]: readonly [number, number], far: boolean): void {
  const layer = widgetLayer();
  const widget = get().history?.present.widgets?.find((each) => each.id === id);
  if (!widget || !layer?.width || !layer.height) return;
  const step = far ? 10 : 1;
  const x = widget.x + (dx * step) / layer.width;
  const y = widget.y + (dy * step) / layer.height;
  edit((state) => updateWidget(state, id, { x, y }), `nudge:widget:${id}`);
}

function dropWidget(id: string): void {
  edit((room) => removeWidget(room, id));
  selectWidget(null);
}
