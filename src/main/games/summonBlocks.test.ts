import { expect, test, vi } from 'vitest';
import { updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { blockedAutoSummon, clearSummonBlock, notePreGateFailure } from './summonBlocks';

freshUserData();

test('after a failed join, the companion doesn’t try again by herself for five minutes', () => {
  vi.useFakeTimers();
  notePreGateFailure('a', 'LAN_NOT_OPEN');
  notePreGateFailure('b', 'FORGE_HOST_BLOCKED');
  clearSummonBlock('b');
  vi.advanceTimersByTime(299_999);
  expect([blockedAutoSummon('a'), blockedAutoSummon('b')]).toEqual(['LAN_NOT_OPEN', null]);
  vi.advanceTimersByTime(1);
  expect(blockedAutoSummon('a')).toBeNull();
  vi.useRealTimers();
});

test('a failed join is tried again once the user has changed the settings', async () => {
  notePreGateFailure('a', 'PREFERRED_NAME_MISSING');
  await updateConfig((config) => ({ ...config, preferred_name: 'Sam' }));
  expect(blockedAutoSummon('a')).toBeNull();
});
