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
/** How far an arrow key moves an item, in the room's pixels. With Shift, four times as far. */
const NUDGE = 6;

const { getState: get } = useEditorStore;

/** Text fields, sliders, colour mixers and dialogs handle all keys themselves. */
const KEYBOARD_CONTROLS =
  'input:not([type=radio], [type=checkbox]), textarea, select, [data-own-keys], [aria-modal]';

/** Handles the editor's shortcuts, wherever the focus is. */
export function useKeys(): void {
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const isIn = (places: string) => (event.target as Element).closest?.(places);
      if (event.isComposing || isIn(KEYBOARD_CONTROLS)) return;
      // Leave plain keys to popovers, and arrow keys to options. Undo and save work there too.
      const isShortcut = event.ctrlKey || event.metaKey;
      if (!isShortcut && isIn(event.key in ARROWS ? 'input, [data-floating]' : '[data-floating]')) {
        return;
      }
      if (handleKey(event)) event.preventDefault();
    };
    // Releasing an arrow key ends the gesture, wherever the focus is.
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

/** Handles a key. Returns false if it has no meaning here. */
function handleKey(event: KeyboardEvent): boolean {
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

/** Deselects the widget or item, or else closes the panel, or else the editor. */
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

function pushItem(index: number, [dx, dy]: readonly [number, number], isLong: boolean): void {
  const room = roomOf(get());
  const component = room && findItem(room.manifest, room.state.items[index]?.id);
  if (!component) return;
  const step = isLong ? 4 * NUDGE : NUDGE;
  const natural = naturalSize(component, room.state);
  edit(
    (state) => nudgeItem(room.manifest, state, index, [dx * step, dy * step], natural),
    `nudge:${index}`,
  );
}

function nudgeWidget(id: string, [dx, dy]: readonly [number, number], isLong: boolean): void {
  const layer = widgetLayer();
  const widget = get().history?.present.widgets?.find((each) => each.id === id);
  if (!widget || !layer?.width || !layer.height) return;
  const step = isLong ? 10 : 1;
  const x = widget.x + (dx * step) / layer.width;
  const y = widget.y + (dy * step) / layer.height;
  edit((state) => updateWidget(state, id, { x, y }), `nudge:widget:${id}`);
}

function dropWidget(id: string): void {
  edit((room) => removeWidget(room, id));
  selectWidget(null);
}
