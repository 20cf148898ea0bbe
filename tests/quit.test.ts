import { execFileSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { startKez } from '../dev/driver/kez';

test('a second launch shows the window again, and a quit ends everything in time', async () => {
  const kez = await startKez({ variant: 'hanging' });
  await kez.page.evaluate(() => window.kez.windowMinimize());
  expect(await kez.startAgain()).toBe(0);
  await expect.poll(() => kez.log).toContain('window restored');
  expect(kez.page.context().pages()).toHaveLength(1);

  expect(await kez.quit()).toBe(0);
  expect(kez.log).toContain('a deaf service still running after 1500ms');
});

test('the setup asks the program to quit, and waits for it', async () => {
  const kez = await startKez();
  expect(await kez.startAgain('--quit')).toBe(0);
  await expect.poll(() => kez.page.context().browser()?.isConnected()).toBe(false);
  // If no copy is running, there is nothing to wait for.
  expect(await kez.startAgain('--quit')).toBe(0);
});

test('a setting changed in the last moment outlives the quit, and a crash after it', async () => {
  const kez = await startKez({ variant: 'slowDisk' });
  const name = () => kez.page.evaluate(async () => (await window.kez.getConfig()).preferred_name);
  await kez.page.evaluate(async () => {
    const config = await window.kez.getConfig();
    void window.kez.saveConfig({ ...config, preferred_name: 'Ada' });
    void window.kez.appQuit();
  });
  expect(await kez.quit()).toBe(0);
  await kez.start();
  expect(await name()).toBe('Ada');
  await kez.kill();
  await kez.start();
  expect(await name()).toBe('Ada');
});

test('a disk that no longer answers blocks neither a quit nor the next start', async () => {
  const { juk } = DEFAULT_CHARACTER_UUIDS;
  const kez = await startKez({
    prepare(userData) {
      const chat = join(userData, `profiles/local/memory/${juk}/chat.jsonl`);
      mkdirSync(dirname(chat), { recursive: true });
      execFileSync('mkfifo', [chat]); // reading it blocks until something is written
    },
  });
  // During the start, other work could also delay the reads.
  await expect.poll(() => kez.log).toContain('skin server listening');
  await kez.page.evaluate((id) => void window.kez.chatHistory(id), juk);
  // The program has to kill itself. The user opens it again, on a slow machine only after that.
  await kez.follow(async () => {
    await kez.page.evaluate(() => window.kez.appQuit());
    void kez.startAgain();
  });
  expect(kez.log).toContain('quit: files failed: no progress');
});
