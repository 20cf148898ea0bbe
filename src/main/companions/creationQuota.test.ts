import { afterEach, expect, test, vi } from 'vitest';
import { loadConfig, updateConfig } from '../config/store';
import { freshUserData } from '../profile/freshUserData';
import { checkCreateQuota, recordCreation } from './creationQuota';

freshUserData();
afterEach(() => {
  vi.useRealTimers();
});

test('four companions may be made in 24 hours', async () => {
  const now = Date.UTC(2025, 0, 2);
  vi.useFakeTimers({ now, toFake: ['Date'] });
  const ago = (hours: number) => new Date(now - hours * 3_600_000).toISOString();
  const made = [ago(1), ago(24), 'garbage', ago(23), ago(2), ...[1, 2, 3, 4].map((n) => ago(-n))];
  await updateConfig((config) => ({ ...config, creation_times: made }));
  expect(await checkCreateQuota()).toEqual({ blocked: false, resetsAt: null });
  await recordCreation();
  expect((await loadConfig()).creation_times).toEqual([ago(23), ago(2), ago(1), ago(0)]);
  expect(await checkCreateQuota()).toEqual({ blocked: true, resetsAt: ago(-1) });
});
