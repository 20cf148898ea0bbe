import { expect, test, vi } from 'vitest';
import { updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { blockedAutoSummon, clearSummonBlock, notePreGateFailure } from './summonBlocks';

freshUserData();

test('a failed way into a game isn’t tried again by itself for five minutes', () => {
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

test('a failed way is tried again once the user has changed what it may be about', async () => {
  notePreGateFailure('a', 'PREFERRED_NAME_MISSING');
  await updateConfig((config) => ({ ...config, preferred_name: 'Sam' }));
  expect(blockedAutoSummon('a')).toBeNull();
});
