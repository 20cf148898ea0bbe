import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { utilityProcess } from 'electron';
import { expect, test, vi } from 'vitest';
import { freshUserData } from '../../profile/freshUserData';
import { packModelDir } from '../packs/packs';
import { askEngine, endEngine } from './engine';

freshUserData();

/** Answers every line except "hang". */
const ENGINE = `
  process.parentPort.on('message', ({ data: { id, job } }) => {
    if (job.text !== 'hang') process.parentPort.postMessage({ id, result: job.text });
  });
  process.parentPort.postMessage('ready');`;

const say = (text: string) =>
  askEngine('tts-en', { kind: 'speak', engine: {}, text, speaker: 0, speed: 1 });

test('an engine that hangs is replaced, and its lines fail', async () => {
  const folder = packModelDir('tts-en');
  mkdirSync(folder, { recursive: true });
  const script = join(folder, 'engine.mjs');
  writeFileSync(script, ENGINE);
  const { fork } = utilityProcess;
  vi.spyOn(utilityProcess, 'fork').mockImplementation((_path, ...more) => fork(script, ...more));
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });

  const hanging = say('hang');
  expect(await say('hello')).toBe('hello');
  vi.advanceTimersByTime(180_000);
  await expect(hanging).rejects.toThrow('SPEECH_RUNTIME_FAILED');
  expect(await say('hello again')).toBe('hello again');

  vi.useRealTimers();
  await endEngine('tts-en');
});
