import { expect, test } from 'vitest';
import { testState } from '#shared/rooms/testRoom';
import { followItem } from './followItem';
import {
  canUndo,
  commitEdit,
  createHistory,
  endGesture,
  isDirty,
  markSaved,
  undo,
} from './history';

const empty = testState();
const at = (x: number) => testState({ items: [{ id: 'mug', x, y: 154 }] });

test('undoes a whole gesture at once', () => {
  let history = commitEdit(createHistory(empty), at(1));
  for (const x of [2, 3, 4]) history = commitEdit(history, at(x), 'drag');
  expect(undo(history).present).toEqual(at(1));
  expect(commitEdit(history, at(4), 'drag')).toBe(history);
  history = commitEdit(endGesture(history), at(5), 'drag');
  expect(undo(history).present).toEqual(at(4));
});

test('keeps sixty steps', () => {
  let history = createHistory(empty);
  for (let x = 1; x <= 61; x++) history = commitEdit(history, at(x));
  expect(history.past).toHaveLength(60);
  while (canUndo(history)) history = undo(history);
  expect(history.present).toEqual(at(1));
});

test('knows which state is saved, even if the user has changed the room since', () => {
  const history = commitEdit(createHistory(empty), at(1));
  const stored = at(1);
  const clean = markSaved(history, stored, history.present);
  expect([clean.present === history.present, isDirty(clean), isDirty(undo(clean))]).toEqual([
    true,
    false,
    true,
  ]);
  const later = commitEdit(history, at(2));
  expect(markSaved(later, stored, history.present)).toMatchObject({
    present: at(2),
    saved: stored,
  });
  expect(markSaved(history, at(9), history.present)).toMatchObject({
    present: at(9),
    saved: at(9),
    past: [empty],
  });
});

test('finds an item again after the list has changed', () => {
  const [lamp, mug, plant] = ['lamp', 'mug', 'plant'].map((id) => ({ id, x: 1, y: 1 })) as [
    { id: string; x: number; y: number },
    { id: string; x: number; y: number },
    { id: string; x: number; y: number },
  ];
  const before = [lamp, mug, plant];
  const lists = [
    [mug, plant],
    [plant, mug, lamp],
    [lamp, { ...mug, x: 5 }, plant],
    [lamp, plant],
    [{ ...mug }, plant],
  ];
  expect(lists.map((after) => followItem(before, after, 1))).toEqual([0, 1, 1, null, null]);
});
