import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';

const folder = mkdtempSync(join(tmpdir(), 'browser-shell-life-'));
const temporary = join(folder, 'tmp');
const program = join(folder, 'program.mts');
mkdirSync(temporary);
afterAll(() => rmSync(folder, { recursive: true }));

writeFileSync(
  program,
  `
  import { app, BrowserWindow } from ${JSON.stringify(join(import.meta.dirname, 'main.ts'))};
  const say = (...words) => console.log(words.join(' '));
  app.setPath('userData', ${JSON.stringify(join(folder, 'data'))});
  if (app.requestSingleInstanceLock()) {
    app.on('second-instance', (_event, argv, cwd) => say('told', argv.at(-1), cwd));
    for (const name of ['before-quit', 'will-quit', 'quit']) app.on(name, () => say(name));
    app.whenReady().then(async () => {
      const window = new BrowserWindow();
      let hasPrevented = false;
      window.on('close', (event) => {
        if (!hasPrevented) event.preventDefault();
        hasPrevented = true;
        say('close');
      });
      await window.loadURL('data:text/html,');
      say('up');
    });
  } else app.quit();
  `,
);

function start(...args: string[]): {
  child: ChildProcess;
  output: string[];
  ended: Promise<number>;
} {
  const child = spawn(process.execPath, ['--import', 'tsx', program, ...args], {
    env: { ...process.env, TMPDIR: temporary },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const output: string[] = [];
  child.stdout?.on('data', (text) => output.push(...String(text).trim().split('\n')));
  return { child, output, ended: once(child, 'exit').then(([code]) => code) };
}

/** Returns the command lines of the processes that use the program's data. */
const processes = () =>
  execFileSync('ps', ['-axwwo', 'args='], { encoding: 'utf8' })
    .split('\n')
    .filter((line) => line.includes(folder));

test('a second launch notifies the first, and a quit ends everything unless a window prevents it', async () => {
  const { child, output, ended } = start();
  await expect.poll(() => output).toContain('up');
  expect(statSync(join(folder, 'data')).mode & 0o777).toBe(0o700);

  expect(await start('--again').ended).toBe(0);
  await expect.poll(() => output).toContain(`told --again ${process.cwd()}`);

  output.length = 0;
  child.kill('SIGTERM');
  await expect.poll(() => output).toEqual(['before-quit', 'close']);
  child.kill('SIGTERM');
  expect(await ended).toBe(0);
  expect(output.slice(2)).toEqual(['before-quit', 'close', 'will-quit', 'quit']);
  expect(processes()).toEqual([]);
  expect(readdirSync(temporary).filter((name) => !name.startsWith('tsx-'))).toEqual([]);
  expect(readdirSync(join(folder, 'data'))).toEqual(['Browser']);
});

test('the browser of a killed program ends too, and its lock blocks no later start', async () => {
  const first = start();
  await expect.poll(() => first.output).toContain('up');
  first.child.kill('SIGKILL');
  await first.ended;
  await expect.poll(processes).toEqual([]);

  const next = start();
  await expect.poll(() => next.output).toContain('up');
  next.child.kill('SIGKILL');
  await expect.poll(processes).toEqual([]);
});

test('if the first process ends before it reads of a second launch, that one takes its place', async () => {
  const first = start();
  await expect.poll(() => first.output).toContain('up');
  first.child.kill('SIGSTOP');
  const next = start();
  const notes = () => readdirSync(join(folder, 'data/Singleton')).join();
  await expect.poll(notes).toContain('.launch');
  first.child.kill('SIGKILL');
  await expect.poll(() => next.output).toContain('up');
  expect(notes()).toBe('owner');
  next.child.kill('SIGKILL');
  await expect.poll(processes).toEqual([]);
});
