import { expect, test } from 'vitest';
import { type Activity, RoomActivity } from './activity';

test('the room is drawn only while it is visible', () => {
  const reported: Activity[] = [];
  const activity = new RoomActivity((now) => reported.push(now));
  activity.setCap(15);
  activity.set({ window: true });
  activity.set({ 'box-occluded': true });
  activity.set({ locked: true, window: false });
  activity.set({ locked: false, 'box-occluded': false });
  expect(reported.map(({ fps, reason }) => [fps, reason])).toEqual([
    [15, 'visible'],
    [0, 'window'],
    [0, 'box-occluded+locked'],
    [15, 'visible'],
  ]);
});
