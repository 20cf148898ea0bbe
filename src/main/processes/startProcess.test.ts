import { spawn } from 'node:child_process';
import { mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { app, utilityProcess } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { z } from 'zod';
import { endStage } from '../service/endings';
import { logger } from '../service/log';
import { messages } from './messages';
import { startProcess, wasEndedByUs } from './startProcess';

beforeEach(() => void vi.spyOn(logger, 'warn').mockReset());

const Event = z.object({ event: z.string() });

/** Runs a Node script. Its first line of output is its `hello`. */
const run = (script: string, options: { ms?: number; graceMs?: number } = {}) =>
  startProcess({
    name: 'a helper',
    ms: 20_000,
    ...options,
    start: (hello: (event: string) => void) => {
      const child = spawn(process.execPath, ['-e', script]);
      messages(child.stdout, Event, ({ event }) => hello(event));
      return child;
    },
  });

const READY = `console.log('{"event":"ready"}');`;
const OBEDIENT = `${READY} process.stdin.on('end', () => process.exit(0)).resume();`;
const DEAF = `${READY} setInterval(() => {}, 1000);`;

/** How a killed process ends. Windows has only exit codes. */
const KILLED =
  process.platform === 'win32'
    ? { code: expect.any(Number), signal: null }
    : { code: null, signal: 'SIGKILL' };

test('a helper sends its first message, and ends when asked', async () => {
  const helper = run(OBEDIENT);
  expect(await helper.hello).toBe('ready');
  await helper.stop(20_000);
  expect(await helper.exited).toEqual({ code: 0, signal: null });
  await helper.stop();
  expect(logger.warn).not.toHaveBeenCalled();
});

test('a helper that doesn’t end or sends no message is killed', async () => {
  const deaf = run(DEAF, { graceMs: 10 });
  await deaf.hello;
  await endStage('sessions', 'app_quit', 20_000);
  expect(await deaf.exited).toEqual(KILLED);

  const silent = run('setInterval(() => {}, 1000)', { ms: 10 });
  await expect(silent.hello).rejects.toThrow('HELPER_LATE');
  expect(await silent.exited).toEqual(KILLED);
});

test('the last errors of a crashed helper are kept', async () => {
  const broken = run(`console.error('x'.repeat(20000) + 'no such farm'); process.exitCode = 3;`);
  await expect(broken.hello).rejects.toThrow('HELPER_EXITED: a helper ended early (3)');
  await expect.poll(broken.lastErrors).toMatch(/^x{16371}no such farm\n$/);

  const missing = startProcess({ name: 'a tool', ms: 20_000, start: () => spawn('/no/such/tool') });
  await expect(missing.hello).rejects.toThrow('a tool ended early (error)');
});

test('the shell’s own processes work too, and ending them isn’t reported as a crash', async () => {
  const gone = vi.fn();
  app.once('child-process-gone', (_event, { serviceName }) => gone(wasEndedByUs(serviceName)));
  const script = join(mkdtempSync(join(tmpdir(), 'kez-')), 'bot.mjs');
  writeFileSync(
    script,
    `process.parentPort.on('message', ({ data }) => data === 'stop' && process.exit(0));
     process.parentPort.postMessage('in the world');`,
  );
  const play = () =>
    startProcess({
      name: 'a bot',
      ms: 20_000,
      start: (hello: (word: string) => void) => {
        const child = utilityProcess.fork(script, [], { serviceName: 'a bot', stdio: 'pipe' });
        child.on('message', hello);
        return child;
      },
      askToEnd: (child) => child.postMessage('stop'),
      graceMs: 20_000,
      stage: 'bots',
    });
  const bot = play();
  expect(await bot.hello).toBe('in the world');
  await bot.stop();
  expect((await bot.exited).code).toBe(0);
  expect(gone.mock.calls).toEqual([[true]]);

  // The shell may not report an exit without an error. A later crash must still be noticed.
  const silent = play();
  await silent.hello;
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await silent.stop();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(wasEndedByUs('a bot')).toBe(false);
});
