import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Notification } from 'electron';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { updateConfig } from '../../config/store';
import { drainScopedWrites } from '../../profile/barrier';
import { freshUserData } from '../../profile/freshUserData';
import { profileRootDir, setActiveScope } from '../../profile/scope';
import { readUsageSummary, recordLlmUsage } from './ledger';
import { ackSpendAlert, pendingSpendAlert } from './spendNotice';

freshUserData();
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-30T12:00') });
  vi.spyOn(Notification.prototype, 'show').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  ackSpendAlert();
});

const path = () => join(profileRootDir(), 'llm-usage.json');

/** Records a use of a model that costs $1.25 per million tokens. */
const use = (tokens: number) =>
  recordLlmUsage({ provider: 'openai', model: 'gpt-5', usage: { input_tokens: tokens } });

test('simultaneous calls are all counted, each in the profile where it began', async () => {
  for (const tokens of [1, 2, 3]) void use(tokens);
  const summary = readUsageSummary();
  void recordLlmUsage({ provider: '', model: '', usage: 'odd' });
  setActiveScope('5f5a1e1c-7f0e-4d4e-9f7a-0a8f9a3f4b11');
  expect((await summary).tokensWeek).toBe(6);
  expect((await readUsageSummary()).tokensWeek).toBe(0);
  await drainScopedWrites();
  setActiveScope();
  const { models } = JSON.parse(readFileSync(path(), 'utf8')).days['2026-03-30'];
  expect(models).toMatchObject({
    'openai|gpt-5': { calls: 3, input: 6 },
    'unknown|': { calls: 1 },
  });
});

test('a damaged or unreadable usage file is never overwritten', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  mkdirSync(profileRootDir(), { recursive: true });
  writeFileSync(path(), '{"v":1,"days":{"2026-03-2');
  await use(5);
  const kept = readdirSync(profileRootDir()).find((name) => name.endsWith('.bak')) ?? '';
  expect(readFileSync(join(profileRootDir(), kept), 'utf8')).toContain('2026-03-2');
  expect((await readUsageSummary()).tokensWeek).toBe(5);

  setActiveScope('5f5a1e1c-7f0e-4d4e-9f7a-0a8f9a3f4b11');
  mkdirSync(path(), { recursive: true });
  await use(5);
  await expect(readUsageSummary()).rejects.toThrow();
  expect(readdirSync(profileRootDir())).toEqual(['llm-usage.json']);
});

test('a spending alert is shown once a month, and again for a higher limit', async () => {
  const alertAt = (spend_alert_usd: number) =>
    updateConfig((config) => ({ ...config, spend_alert_enabled: true, spend_alert_usd }));
  const alertAfter = async (dollars: number) => {
    ackSpendAlert();
    await use((dollars / 1.25) * 1e6);
    return pendingSpendAlert();
  };
  expect(await alertAfter(5)).toBeNull();
  await alertAt(10);
  expect(await alertAfter(4)).toBeNull();
  expect(await alertAfter(2)).toEqual({ limitUsd: 10, spendMonthUsd: 11 });
  expect(Notification.prototype.show).toHaveBeenCalledOnce();
  expect(await alertAfter(2)).toBeNull();
  await alertAt(7);
  expect(await alertAfter(2)).toBeNull();
  await alertAt(16);
  expect(await alertAfter(2)).toMatchObject({ limitUsd: 16 });

  vi.setSystemTime(new Date('2026-04-01T12:00'));
  expect(await alertAfter(3)).toBeNull();
  expect(await alertAfter(20)).toMatchObject({ limitUsd: 16 });
  vi.setSystemTime(new Date('2026-04-02T11:00'));
  expect(pendingSpendAlert()).not.toBeNull();
  vi.setSystemTime(new Date('2026-04-02T13:00'));
  expect(pendingSpendAlert()).toBeNull();
});
