/*
 * Turns pointer events on the stage into selections, drags and opened panels. A press on a widget
 * or an item is kept in a ref until the same pointer is released, and it decides what later moves
 * carry. During a drag the new position lives only in a store, as `carried` for an item or
 * `widget` for a widget. The room itself is edited once, on release. A cancelled pointer is
 * handled like a release, so the thing lands where it was last carried.
 */
import { type PointerEvent, useRef } from 'react';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { viewportToCanvas } from '#shared/rooms/drawing/viewport';
import { resolveRoomTime } from '#shared/rooms/time';
import { snapWidget, updateWidget } from '#shared/rooms/widgets/edits';
import { notePlacement } from '../analytics/session';
import {
  edit,
  openPanel,
  openSlot,
  roomOf,
  selectItem,
  selectWidget,
  useEditorStore,
} from '../editorStore';
import { editableSlots } from '../slots';
import { carryItem, dropItem, pressItem } from './carrying';
import { pick } from './outlines';
import { useStageStore } from './stageStore';
import { widgetAt, widgetLayer } from './widgetLayer';

/** A smaller movement only selects. */
const LIFT_PX = 4;

interface Press {
  pointerId: number;
  x: number;
  y: number;
  /**
   * The distance from the dragged thing to the pointer, in pixels of the room, or of the window for
   * a widget.
   */
  offset: readonly [number, number];
  /** The id of a dragged widget. Without it, an item is dragged. */
  widget?: string;
  /**
   * Stays true once set, so moving back to the starting point doesn't end the drag.
   */
  lifted: boolean;
}

const { getState: get } = useEditorStore;
const { getState: stage, setState: setStage } = useStageStore;

function roomPoint({ currentTarget, clientX, clientY }: PointerEvent) {
  const { left, top } = currentTarget.getBoundingClientRect();
  return viewportToCanvas(stage().viewport, clientX - left, clientY - top);
}

/**
 * Until outlines are loaded, only the companion and clipped front edges can be found, as they need
 * no pixels.
 */
function pickAt(point: readonly [number, number]) {
  const room = roomOf(get());
  if (!room) return null;
  const { manifest, state } = room;
  const plan = roomDrawPlan(manifest, state, resolveRoomTime(state));
  return pick(plan, stage().outlines, point, editableSlots(manifest, state));
}

/** Handles the pointer in the room: selects, drags and opens things. */
export function usePointer() {
  const press = useRef<Press | null>(null);

  function startPress(event: PointerEvent, target: Pick<Press, 'offset' | 'widget'>) {
    const { pointerId, clientX: x, clientY: y } = event;
    press.current = { pointerId, x, y, lifted: false, ...target };
    // Capture keeps moves and the release coming when the pointer leaves the stage. A missed
    // release would leave `press` set, and later presses would be ignored.
    event.currentTarget.setPointerCapture(pointerId);
  }

  function pressWidget(event: PointerEvent): boolean {
    const { clientX, clientY } = event;
    const layer = widgetLayer();
    const id = widgetAt(clientX, clientY);
    const widget = get().history?.present.widgets?.find((each) => each.id === id);
    // Nothing has changed up to here, so on `false` the caller can go on to look for a piece of
    // the room.
    if (!layer || !widget) return false;
    openPanel('misc');
    selectWidget(widget.id);
    // Widgets are stored as fractions of their layer. With left 100, width 800 and `x` 0.25, the
    // widget starts at 300; a pointer at 320 gives an offset of 20, which later moves subtract to
    // keep the grabbed spot under the pointer.
    const left = layer.left + widget.x * layer.width;
    const top = layer.top + widget.y * layer.height;
    startPress(event, { widget: widget.id, offset: [clientX - left, clientY - top] });
    return true;
  }

  function onPointerDown(event: PointerEvent) {
    // `pressWidget` must come last, since it selects and starts a press. A second pointer is
    // ignored while one is held.
    if (event.button !== 0 || press.current || pressWidget(event)) return;
    // With a widget selected, a press elsewhere only clears the selection. The same holds below
    // for a selected item, unless another item is hit.
    if (get().widget !== null) return selectWidget(null);
    const [x, y] = roomPoint(event);
    const picked = pickAt([x, y]);
    if (picked?.kind === 'item') {
      pressItem(picked.index);
      const { carried } = get();
      if (carried) startPress(event, { offset: [x - carried.x, y - carried.y] });
      return;
    }
    if (get().item !== null) return selectItem(null);
    if (picked?.kind === 'slot') openSlot(picked.slot);
    else openPanel(picked ? 'avatar' : null);
  }

  function onPointerMove(event: PointerEvent) {
    const pressed = press.current;
    const { pointerId, clientX, clientY } = event;
    if (pressed?.pointerId !== pointerId) return;
    // Moving 3 by 3 pixels is about 4.2 and lifts; 2 by 3 is about 3.6 and doesn't.
    pressed.lifted ||= Math.hypot(clientX - pressed.x, clientY - pressed.y) >= LIFT_PX;
    if (!pressed.lifted) return;
    const [dx, dy] = pressed.offset;
    if (pressed.widget) return carryWidget(pressed.widget, clientX - dx, clientY - dy);
    const [x, y] = roomPoint(event);
    carryItem(x - dx, y - dy);
  }

  function onPointerUp({ pointerId }: PointerEvent) {
    const pressed = press.current;
    if (pressed?.pointerId !== pointerId) return;
    press.current = null;
    if (pressed.widget) return dropWidget();
    const moved = dropItem();
    // After a mere click `dropItem` returns `null`, so only real moves are noted.
    if (moved) notePlacement(moved);
  }

  return { onPointerDown, onPointerMove, onPointerUp, onPointerCancel: onPointerUp };
}

function carryWidget(id: string, left: number, top: number) {
  const layer = widgetLayer();
  // A layer without width or height would make the divisions below yield infinity or NaN.
  if (!layer?.width || !layer.height) return;
  // Leaves out the dragged widget, so that its own old place isn't among those to snap to.
  const others = get().history?.present.widgets?.filter((each) => each.id !== id) ?? [];
  const x = (left - layer.left) / layer.width;
  const y = (top - layer.top) / layer.height;
  setStage({ widget: { id, ...snapWidget(x, y, others, { w: layer.width, h: layer.height }) } });
}

function dropWidget() {
  const { widget } = stage();
  setStage({ widget: null });
  // After a click without a drag `widget` is `null` and no edit is made. The guides aren't passed
  // on to the room.
  if (widget) edit((state) => updateWidget(state, widget.id, { x: widget.x, y: widget.y }));
}
