import { expect, test } from 'vitest';
import {
  bareRoomState,
  isBlankRoom,
  isFirstRoom,
  plainRoomState,
  type SlotChoice,
  withoutPlain,
} from './state';
import { testManifest, testState } from './testRoom';
import { resolveRoomTime, roomTimeAt, roomTimeMixAt } from './time';

const manifest = testManifest();
const at = (time: string) => new Date(`2026-12-31T${time}`);

test('empties a room, but keeps its time and lighting', () => {
  const lighting = { brightness: 5, dim: 0, warmth: 0, character: false };
  const keep = testState({
    time: 'dusk',
    lighting,
    widgets: [],
    items: [{ id: 'mug', x: 1, y: 1 }],
  });
  const slots = { bed: { id: null }, shelf: { id: null }, lamp: { id: null } };
  expect(bareRoomState(manifest, keep)).toEqual(testState({ time: 'dusk', lighting, slots }));
  const plain = plainRoomState(manifest);
  expect([isFirstRoom(plain), isFirstRoom(withoutPlain(plain))]).toEqual([true, false]);
});

test('recognises the starter room only until it is changed', () => {
  const ids = {
    view: 'view_blank',
    shell: 'blank_room',
    chair: 'plain_armchair',
    rug: null,
    curtains: null,
    shelf: null,
    bed: null,
    lamp: null,
  };
  const slots = Object.fromEntries(
    Object.entries(ids).map(([slot, id]): [string, SlotChoice] => [slot, { id }]),
  );
  expect(isBlankRoom(testState({ slots }))).toBe(true);
  const { rug: _, ...without } = slots;
  expect(isBlankRoom(testState({ slots: without }))).toBe(false);
  const chair = { id: 'plain_armchair', tint: '#ffffff' };
  expect(isBlankRoom(testState({ slots: { ...slots, chair } }))).toBe(false);
});

test('picks day, dusk or night by the clock, unless the room has a fixed time', () => {
  const times = ['04:59', '05:00', '07:00', '16:59', '17:00', '19:29', '19:30'];
  expect(times.map((time) => roomTimeAt(at(time)))).toEqual([
    'night',
    'dusk',
    'day',
    'day',
    'dusk',
    'dusk',
    'night',
  ]);
  expect(resolveRoomTime(testState({ time: 'night' }), at('12:00'))).toBe('night');
});

test.each([
  ['07:00:00', 'dusk', 'day', 0],
  ['07:15:00', 'dusk', 'day', 0.5],
  ['07:30:00', 'day', 'day', 1],
  ['19:45:00', 'dusk', 'night', 0.5],
  ['00:10:00', 'night', 'night', 1],
])('at %s blends from %s to %s', (time, from, to, t) => {
  const mix = roomTimeMixAt(at(time));
  expect([mix.from, mix.to]).toEqual([from, to]);
  expect(mix.t).toBeCloseTo(t);
});
