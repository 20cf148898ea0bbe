import { expect, test } from 'vitest';
import { mug, testManifest, testState } from '#shared/rooms/testRoom';
import { commitEdit, createHistory, markSaved, undo } from '../history';
import { classifyEdit, lightSlotsOf, roomShapeOf } from './editTypes';
import { SessionTracker } from './SessionTracker';

const manifest = testManifest();
const lights = lightSlotsOf(manifest);
const empty = testState();
const withMug = testState({ items: [mug] });

test.each([
  [{ preset: 'forest' as const, time: 'dusk' as const }, ['preset_change']],
  [{ time: 'dusk' as const, items: [] }, ['time_of_day', 'delete_item']],
  [{ slots: { lamp: { id: 'lamp', tint: '#0000ff' } } }, ['light_colour']],
  [{ slots: { bed: { id: 'quilt', tint: '#0000ff' } } }, ['recolour']],
  [{ slots: { bed: { id: 'bench' }, shelf: { id: null } } }, ['swap_component', 'remove_slot']],
  [{ items: [{ ...mug, x: 1, flip: true as const }] }, ['move_item', 'flip_item']],
  [{ items: [{ ...mug, id: 'plant' }] }, ['layer_item']],
])('classifies the edit %j', (change, types) => {
  expect(classifyEdit(withMug, { ...withMug, ...change }, lights)).toEqual(types);
});

test('counts a drag as one edit, and ignores the companion’s edits', () => {
  const tracker = new SessionTracker();
  let history = createHistory(empty);
  const see = (next: typeof history) => {
    history = next;
    tracker.follow(history);
  };
  see(history);
  for (const x of [1, 2, 3])
    see(commitEdit(history, testState({ items: [{ ...mug, x }] }), 'drag'));
  const hers = testState({ time: 'dusk' });
  tracker.markCompanionEdit(hers);
  see(commitEdit(history, hers));
  see(undo(history));
  tracker.count('saves');
  see(markSaved(history, history.present, history.present));
  expect(tracker.summary(roomShapeOf(manifest, withMug), 'homemade')).toMatchObject({
    edits: 1,
    undos: 1,
    edit_add_item: 1,
    outcome: 'saved',
    last_pattern: 'other',
    lighting_at_close: false,
  });
  see(commitEdit(history, hers));
  expect(tracker.summary(null, null)).toMatchObject({ outcome: 'discarded', dirty_at_close: true });
});
