import { app, powerMonitor } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { applyCallReport } from '../calls/registry';
import { scriptedCloud } from '../llm/scriptedCloud';
import { readRecord } from '../openAtLogin/record';
import { startUpdates, updater } from './mainUpdater';
import { TestEngine } from './testEngine';

const engine = new TestEngine();
vi.mock('./engines', () => ({ loadEngine: async () => engine }));

scriptedCloud();

beforeEach(() => vi.useFakeTimers({ toFake: ['setInterval', 'Date'] }));
afterEach(() => vi.useRealTimers());

test('an update is installed while nobody uses the computer', async () => {
  vi.spyOn(app, 'getVersion').mockReturnValue('1.4.2');
  const idle = vi.spyOn(powerMonitor, 'getSystemIdleTime').mockReturnValue(20);
  const { calls } = engine;
  engine.latest = '1.4.3';
  await startUpdates();
  await vi.waitFor(() => expect(updater.isReady()).toBe(true));

  // The user works, and then calls a companion.
  await vi.advanceTimersByTimeAsync(60_000);
  idle.mockReturnValue(600);
  applyCallReport({ characterId: 'mira', active: true, live: true });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(calls).not.toContain('install');

  applyCallReport({ characterId: 'mira', active: false });
  await vi.advanceTimersByTimeAsync(60_000);
  await vi.waitFor(() => expect(calls).toContain('install'));
  expect(readRecord().replaced_unseen?.version).toBe('1.4.2');

  // The periodic check runs even if the clock was set back.
  vi.setSystemTime(0);
  engine.latest = '1.4.4';
  await vi.advanceTimersByTimeAsync(30 * 60_000);
  await vi.waitFor(() => expect(calls.filter((call) => call === 'download')).toHaveLength(2));
});
