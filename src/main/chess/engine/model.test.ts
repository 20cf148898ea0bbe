import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { setTimeout as sleep } from 'node:timers/promises';
import { beforeEach, expect, test, vi } from 'vitest';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { ensureModel, modelReady } from './model';

vi.mock('node:timers/promises', () => ({ setTimeout: vi.fn() }));

const scripted = scriptedCloud();
const file = 'how people move';

beforeEach(() => {
  vi.stubEnv('KEZ_CHESS_MODEL_URL', `${scripted.cloud.apiUrl}/origin/model.onnx`);
  vi.stubEnv('KEZ_CHESS_MODEL_BYTES', String(file.length));
  vi.stubEnv('KEZ_CHESS_MODEL_SHA256', createHash('sha256').update(file).digest('hex'));
});

test('a model file of the wrong size is requested three times, then reported', async () => {
  vi.mocked(sleep).mockClear();
  scripted.cloud.answer('how', { always: true, when: '/origin' });
  scripted.cloud.answer('how', { always: true, when: '/mirror' });
  await expect(ensureModel(() => {})).rejects.toMatchObject({ kind: 'size' });
  expect(vi.mocked(sleep).mock.calls.map(([ms]) => ms)).toEqual([2000, 2000]);
});

test('the move model comes from the mirror if the origin serves another file', async () => {
  scripted.cloud.answer(file.replace('people', 'robots'), { when: '/origin' });
  scripted.cloud.answer(file, { when: '/mirror' });
  expect(await modelReady()).toBe(false);
  const progress: number[] = [];
  const path = await ensureModel((pct) => progress.push(pct));
  expect(await readFile(path ?? '', 'utf8')).toBe(file);
  expect(progress.at(-1)).toBe(100);
  expect(await modelReady()).toBe(true);
  const asked = scripted.cloud.requests.map((request) => request.path);
  expect(asked).toContain('/mirror/chess/maia3-5m.onnx');
});
