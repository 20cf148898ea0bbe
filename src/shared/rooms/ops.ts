import {
  addItem,
  moveItem,
  removeItem,
  setItemPattern,
  setItemTint,
  setRoomTime,
  setSlotComponent,
  setSlotPattern,
  setSlotTint,
} from './edits';
import type { RoomManifest } from './manifest';
import type { SlotId } from './names';
import { findItem } from './resolve';
import { type PlacedItem, type RoomState, sameState, withoutPlain } from './state';
import type { RoomOp, RoomSide } from './together';

/** Where the sides of a room are, as shares of its width. */
const SIDE_X: Record<RoomSide, number> = { left: 0.22, middle: 0.5, right: 0.78 };
/** How far beside that an item may go where another one stands already. */
const BESIDE = [0, 0.05, -0.05, 0.1, -0.1, 0.15, -0.15];
/** From here on two items don't hide each other; at 1 they only touch. */
const IS_FREE = 0.8;

/** How free an item stands of the others that are as near as it is. */
function freedomOf(manifest: RoomManifest, { items }: RoomState, index: number): number {
  const item = items[index] as PlacedItem;
  const widthOf = ({ id }: PlacedItem) => findItem(manifest, id)?.box?.[2] ?? 1;
  const near = items.filter(
    (other) => other !== item && Math.abs(other.y - item.y) < 0.1 * manifest.canvas[1],
  );
  const gaps = near.map(
    (other) => (2 * Math.abs(other.x - item.x)) / (widthOf(item) + widthOf(other)),
  );
  return Math.min(IS_FREE, ...gaps);
}

function moveToSide(manifest: RoomManifest, state: RoomState, index: number, side: RoomSide) {
  const { x = 0, y = 0 } = state.items[index] ?? {};
  const [width] = manifest.canvas;
  const isThere = Math.abs(x / width - SIDE_X[side]) <= Math.max(...BESIDE);
  const spots = BESIDE.map((beside) => Math.round(width * (SIDE_X[side] + beside)));
  let best = { room: state, freedom: isThere ? freedomOf(manifest, state, index) : -1 };
  for (const spot of spots) {
    if (best.freedom === IS_FREE) break;
    const room = moveItem(manifest, state, index, spot, y);
    const freedom = freedomOf(manifest, room, index);
    if (freedom > best.freedom) best = { room, freedom };
  }
  return best.room;
}

export function applyRoomOp(manifest: RoomManifest, state: RoomState, op: RoomOp): RoomState {
  // Another item may have come to its place since she looked.
  if ('index' in op && state.items[op.index]?.id !== op.id) return state;
  switch (op.op) {
    case 'add': {
      const added = addItem(manifest, state, op.id);
      if (added.index < 0 || !op.side) return added.state;
      return moveToSide(manifest, added.state, added.index, op.side);
    }
    case 'remove':
      return removeItem(state, op.index);
    case 'move':
      return moveToSide(manifest, state, op.index, op.side);
    case 'slot_tint':
      return setSlotTint(manifest, state, op.slot, op.tint);
    case 'item_tint':
      return setItemTint(manifest, state, op.index, op.tint);
    case 'slot_pattern':
      return setSlotPattern(manifest, state, op.slot, op.pattern);
    case 'item_pattern':
      return setItemPattern(manifest, state, op.index, op.pattern);
    case 'swap':
      return setSlotComponent(manifest, state, op.slot, op.id);
    case 'time':
      return setRoomTime(state, op.time);
  }
}

/** The room after them; the very same one if they change nothing. */
export function applyRoomOps(
  manifest: RoomManifest,
  before: RoomState,
  ops: readonly RoomOp[],
): RoomState {
  const after = ops.reduce((state, op) => {
    const next = applyRoomOp(manifest, state, op);
    return sameState(next, state) ? state : next;
  }, before);
  return after === before ? before : withoutPlain(after);
}

/** The items and slots of a room that an edit has changed. */
export function changedParts(before: RoomState, after: RoomState) {
  const items = after.items.flatMap((item, index) => (before.items.includes(item) ? [] : [index]));
  const slots = (Object.keys(after.slots) as SlotId[]).filter(
    (slot) => after.slots[slot] !== before.slots[slot],
  );
  return { items, slots };
}
