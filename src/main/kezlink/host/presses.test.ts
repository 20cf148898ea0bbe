import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { gazeSample, isOverDock } from './geometry';
import { Presses } from './presses';

const heard: string[] = [];
const presses = new Presses(500, {
  press: () => heard.push('press'),
  poke: (kind) => heard.push(kind),
  dock: (id) => heard.push(id),
  count: (key) => heard.push(key),
});
presses.her = { x: 100, y: 100, w: 200, h: 400 };
presses.dock = [
  { id: 'edit', x: 280, y: 450, w: 40, h: 40 },
  { id: 'moveout', x: 330, y: 450, w: 40, h: 40 },
];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] });
  heard.length = 0;
});
afterEach(() => void vi.useRealTimers());

interface Press {
  from: [number, number];
  to?: [number, number];
  ms?: number;
}
function press({ from: [x, y], to = [x, y], ms = 80 }: Press): void {
  presses.handlePress({ kind: 'down', x, y, t: performance.now() });
  vi.advanceTimersByTime(ms);
  presses.handlePress({ kind: 'up', x: to[0], y: to[1], t: performance.now() });
}

test.each<[string, Press[], string[]]>([
  ['a click', [{ from: [150, 150] }], ['press', 'press_tap', 'click']],
  ['a click at the companion’s edge', [{ from: [95, 150] }], ['press', 'press_tap', 'click']],
  ['a click beside her', [{ from: [70, 150] }], ['press_near_miss']],
  ['a click far from her', [{ from: [30, 150] }], []],
  ['a drag', [{ from: [150, 150], to: [160, 150] }], ['press', 'press_drag', 'drag']],
  ['a long press', [{ from: [150, 150], ms: 1600 }], ['press', 'press_long']],
  [
    'a double click',
    [{ from: [150, 150] }, { from: [155, 150] }],
    ['press', 'press_tap', 'press', 'press_tap', 'dblclick'],
  ],
  [
    'two clicks far apart',
    [{ from: [150, 150] }, { from: [180, 150] }],
    ['press', 'press_tap', 'press', 'press_tap', 'click'],
  ],
  ['a click on a button of the dock', [{ from: [290, 460], ms: 1499 }], ['edit']],
  ['a button that is held too long', [{ from: [290, 460], ms: 1500 }], []],
  ['a button that the pointer leaves', [{ from: [290, 460], to: [340, 460] }], []],
])('reports the right events for %s', (_what, all, expected) => {
  for (const one of all) press(one);
  vi.advanceTimersByTime(1000);
  expect(heard).toEqual(expected);
});

test('a click that waits for a second one is dropped on disposal', () => {
  press({ from: [150, 150] });
  presses.dispose();
  vi.advanceTimersByTime(1000);
  expect(heard).not.toContain('click');
});

test('notices the pointer near the dock, and measures its direction from the companion’s face', () => {
  const dock = [{ id: 'edit' as const, x: 100, y: 100, w: 40, h: 40 }];
  const near = [165, 170, 72, 71].map((x) => isOverDock({ x, y: 120 }, dock));
  expect(near).toEqual([true, false, true, false]);
  expect(isOverDock(null, dock)).toBe(false);
  const display = { w: 1000, h: 1000 };
  expect(gazeSample({ x: 200, y: 188 }, presses.her, display)).toEqual({ x: 0, y: 0 });
  expect(gazeSample({ x: 450, y: 900 }, presses.her, display)).toEqual({ x: 0.5, y: -1 });
  expect(gazeSample({ x: 450, y: 900 }, null, display)).toBeNull();
});
