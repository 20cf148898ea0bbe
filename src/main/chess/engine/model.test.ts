import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { expect, test, vi } from 'vitest';
import { scriptedCloud } from '../../llm/scriptedCloud';
import { ensureModel, modelReady } from './model';

const scripted = scriptedCloud();

test('the move model comes from the mirror where its origin has another file', async () => {
  const file = 'how people move';
  const { apiUrl } = scripted.cloud;
  vi.stubEnv('KEZ_CHESS_MODEL_URL', `${apiUrl}/origin/model.onnx`);
  vi.stubEnv('KEZ_CHESS_MODEL_BYTES', String(file.length));
  vi.stubEnv('KEZ_CHESS_MODEL_SHA256', createHash('sha256').update(file).digest('hex'));
  scripted.cloud.answer(file.replace('people', 'robots'), { when: '/origin' });
  scripted.cloud.answer(file, { when: '/mirror' });
  expect(await modelReady()).toBe(false);
  const told: number[] = [];
  const path = await ensureModel((pct) => told.push(pct));
  expect(await readFile(path ?? '', 'utf8')).toBe(file);
  expect(told.at(-1)).toBe(100);
  expect(await modelReady()).toBe(true);
  const asked = scripted.cloud.requests.map((request) => request.path);
  expect(asked).toContain('/mirror/chess/maia3-5m.onnx');
});
