import { randomUUID } from 'node:crypto';
import { appendFile, readdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterEach, beforeAll, expect, test } from 'vitest';
import { NAME, storedProfile } from '../dev/bench/storedProfile';
import { startKez } from '../dev/driver/kez';

let page: Page;
beforeAll(async () => {
  ({ page } = await startKez({ prepare: storedProfile(2, 60) }));
});

// Begin each test at home, with the focus nowhere.
afterEach(() => page.reload());

const focusOn = (page: Page) => () =>
  page.evaluate(() => {
    const { ariaLabel, textContent } = document.activeElement as Element;
    return ariaLabel ?? textContent;
  });

test('a chat can be opened, read and left with the keyboard alone', async () => {
  const focus = focusOn(page);
  const go = async (key: string, to: string) => {
    for (let stop = 0; stop < 20 && (await focus()) !== to; stop++) await page.keyboard.press(key);
    expect(await focus()).toBe(to);
  };

  const cards = page.getByRole('button', { name: 'Message' });
  await cards.last().waitFor();
  await go('Tab', `Message ${NAME} 1`);
  await page.keyboard.press('Enter');

  await page.getByRole('feed').waitFor();
  await expect.poll(focus).toBe(`Message ${NAME} 1`);
  await page.keyboard.press('PageUp');
  await page.getByRole('button', { name: 'Go to the latest messages' }).waitFor();
  await go('Shift+Tab', `${NAME} 1, 00:59`);
  await go('Tab', 'Reply');
  await page.keyboard.press('Enter');
  const quote = page.getByRole('button', { name: 'Cancel reply' });
  await quote.waitFor();
  await page.keyboard.press('Escape');
  await quote.waitFor({ state: 'detached' });

  await go('Shift+Tab', 'Back');
  await page.keyboard.press('Enter');
  await expect.poll(focus).toBe(`Message ${NAME} 1`);
  const isHers = (card: Element) => card === document.activeElement;
  expect(await cards.last().evaluate(isHers)).toBe(true);
});

test('shortcuts open companions and settings, go back, and mute a call from everywhere', async () => {
  const focus = focusOn(page);
  const heading = (name: string) => page.getByRole('heading', { level: 1, name }).waitFor();
  await page
    .getByRole('navigation')
    .getByRole('button', { name: `${NAME} 1` })
    .waitFor();
  await page.keyboard.press('Control+2');
  await expect.poll(focus).toBe(`Message ${NAME} 1`);
  await page.keyboard.press('Control+1');
  await heading(NAME);
  await expect.poll(focus).toBe(`Message ${NAME}`);
  await page.evaluate(() => window.kez.proxyConfigure('cloud-proxy'));
  await page.getByRole('button', { name: 'Voice call' }).press('Enter');
  await expect.poll(focus).toBe('Mute');
  await page.getByRole('button', { name: 'Interrupt' }).waitFor();
  await page.keyboard.press('Control+,');
  await heading('Settings');
  const isRead = (hasText: string) => page.locator('[aria-live]', { hasText }).waitFor();
  await page.keyboard.press('Control+Shift+M');
  await isRead('Muted');
  await page.keyboard.press('Control+1');
  await heading(NAME);
  await page.keyboard.press('Alt+ArrowLeft');
  await heading('Good');
  await isRead('Good');
});

test('the arrow keys also reach events between the lines of a chat', async () => {
  const { page } = await startKez({
    async prepare(userData) {
      await storedProfile(1, 2)(userData);
      const memory = join(userData, 'profiles/local/memory');
      const [id = ''] = await readdir(memory);
      const event = { kind: 'call', durationMs: 1000 };
      const row = { id: randomUUID(), role: 'system', text: '', ts: 120_000, event };
      await appendFile(join(memory, id, 'chat.jsonl'), `${JSON.stringify(row)}\n`);
    },
  });
  await page.getByRole('button', { name: `Message ${NAME}` }).press('Enter');
  await page.getByRole('feed').focus();
  await expect.poll(focusOn(page)).toBe(`You and ${NAME} called for a few seconds.`);
  await page.keyboard.press('ArrowUp');
  await expect.poll(focusOn(page)).toBe(`${NAME}, 00:01`);
});

test('Ctrl with plus, minus and 0 zooms the window', async () => {
  const width = () => page.evaluate(() => innerWidth);
  const full = await width();
  await page.keyboard.press('ControlOrMeta+=');
  await expect.poll(width).toBeLessThan(full);
  await page.keyboard.press('ControlOrMeta+-');
  await expect.poll(width).toBe(full);
  await page.keyboard.press('ControlOrMeta++');
  await expect.poll(width).toBeLessThan(full);
  await page.keyboard.press('ControlOrMeta+0');
  await expect.poll(width).toBe(full);
});
