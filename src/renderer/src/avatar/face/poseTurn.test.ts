/*
 * Checks the steps between poses, their different limits for turning out and back, and the waiting
 * time.
 */
import { expect, test } from 'vitest';
import { PoseTurn } from './poseTurn';

test('turns the head one pose at a time, and back only at a smaller angle', () => {
  const turn = new PoseTurn();
  const poses = ['c', 'l1', 'l2'];
  // Readings are 2500 ms apart, just enough for each to change the pose.
  const headAt = [0.5, -0.6, -0.95, -0.95, -0.75, -0.6, -0.4, 0.4, 0.9];
  const seen = headAt.map((headX, i) => turn.update(headX, i * 2500, poses));
  expect(seen).toEqual(['c', 'l1', 'l2', 'l2', 'l2', 'l1', 'l1', 'c', 'c']);
  expect(turn.update(-1, 30_000, poses)).toBe('l1');
  expect(turn.update(-1, 31_000, poses), 'so soon').toBe('l1');
});
