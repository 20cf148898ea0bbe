import { beforeEach, expect, test, vi } from 'vitest';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { LineExpression } from './LineExpression';
import { accessoryValues } from './live2d/accessories';
import { Mouth } from './Mouth';
import { placeIn } from './model';

beforeEach(() => void vi.useFakeTimers());

const FRAME_MS = 1000 / 60;

test('opens the mouth quickly and shuts it more slowly, at any frame rate', () => {
  const after = (ms: number, step: number, mouth = new Mouth(), level = 1) => {
    let open = 0;
    for (let at = 0; at < ms; at += step) open = mouth.update(step, level > 0, level);
    return open;
  };
  expect(after(100, FRAME_MS)).toBeGreaterThan(0.95);
  expect(after(100, 2 * FRAME_MS)).toBeCloseTo(after(100, FRAME_MS), 5);
  const mouth = new Mouth();
  after(100, FRAME_MS, mouth);
  expect(after(250, FRAME_MS, mouth, 0)).toBeLessThan(0.06);
});

test('moves the mouth on its own if the loudness of the voice is unknown', () => {
  const mouth = new Mouth();
  const seen = Array.from({ length: 200 }, () => mouth.update(FRAME_MS, true, -1)).slice(20);
  expect(Math.min(...seen)).toBeGreaterThan(0.25);
  expect(Math.max(...seen)).toBeLessThan(0.6);
  expect(Math.max(...seen) - Math.min(...seen)).toBeGreaterThan(0.1);
});

test('shows the emotion of a line for 1.5 times its duration', () => {
  const shown: unknown[] = [];
  const line = new LineExpression((emotion) => shown.push(emotion));
  line.update('happy', true);
  vi.advanceTimersByTime(1000);
  line.update('happy', false);
  vi.advanceTimersByTime(499);
  expect(shown).toEqual(['happy']);
  vi.advanceTimersByTime(1);
  expect(shown).toEqual(['happy', null]);
  line.update('happy', true);
  line.update('happy', false);
  line.update('sad', true);
  vi.advanceTimersByTime(5000);
  expect(shown).toEqual(['happy', null, 'happy', 'sad']);
});

test('combines the changes of all accessories', () => {
  const expression = (...parameters: object[]) =>
    new TextEncoder().encode(JSON.stringify({ Parameters: parameters }));
  const files = [
    {
      path: 'a',
      bytes: expression({ Id: 'Hat', Value: 2 }, { Id: 'Ear', Value: 3, Blend: 'Multiply' }),
    },
    {
      path: 'b',
      bytes: expression({ Id: 'Hat', Value: 1, Blend: 'Add' }, { Id: 'Bad', Value: 'x' }),
    },
    { path: 'c', bytes: expression({ Id: 'Hat', Value: 9, Blend: 'Overwrite' }) },
  ];
  const expressions = files.map(({ path }) => ({ name: path, file: path }));
  const valuesOf = (...worn: string[]) => {
    const accessories = Object.fromEntries(worn.map((name) => [name, true as const]));
    const manifest = { expressions, accessories } as unknown as AvatarManifest;
    return Object.fromEntries(accessoryValues({ manifest, files }, () => 0.5));
  };
  expect(valuesOf('a', 'b')).toEqual({ Hat: 3.5, Ear: 1.5 });
  expect(valuesOf('a', 'c')).toEqual({ Hat: 9, Ear: 1.5 });
  expect(valuesOf()).toEqual({});
});

test('fits a figure into its box with the zoom and offset of the camera', () => {
  const place = (camera: Parameters<typeof placeIn>[2]) =>
    placeIn({ width: 100, height: 200 }, { width: 300, height: 400 }, camera);
  expect(place(null)).toEqual({ scale: 2, x: 150, y: 200 });
  expect(place({ zoom: 1.5, x: 0.1, y: -0.25 })).toEqual({ scale: 3, x: 180, y: 100 });
});
