import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterEach, beforeAll, expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { findBarriers } from '../dev/driver/barriers';
import { startKez } from '../dev/driver/kez';
import type { Program } from '../dev/driver/program';
import { dragItem, openRoomEditor } from '../dev/driver/roomEditor';

let kez: Program;
beforeAll(async () => {
  kez = await startKez({ variant: 'brush' });
});

// Begin each test outside the editor, without an unsaved room. The editor stores one as it closes.
afterEach(async () => {
  await kez.page.reload();
  const key = `${DEFAULT_CHARACTER_UUIDS.juk}:room`;
  await kez.page.evaluate((key) => window.kez.keepDraft(key, null), key);
  await kez.page.reload();
});

test('a dragged item is visible exactly once in every frame', async () => {
  await openRoomEditor(kez, { items: [{ id: 'radio', x: 1600, y: 744 }] });
  // Selected text must not be dragged instead.
  await kez.page.keyboard.press('Control+a');
  const frames = await dragItem(kez, [1600, 700], [1720, 518]);
  expect(frames.some(({ held }) => held)).toBe(true);
  expect(frames.filter(({ held, inRoom }) => held === inRoom)).toEqual([]);
});

test('unsaved changes survive a restart, until they are saved or discarded', async () => {
  await openRoomEditor(kez, {});
  await kez.page.getByRole('radio', { name: 'Dusk' }).click();
  const drafts = join(kez.userData, 'profiles/local/drafts.json');
  await expect.poll(() => readFile(drafts, 'utf8').catch(() => '')).toContain('"dusk"');
  await kez.kill();
  await kez.start();
  await openRoomEditor(kez);
  await kez.page.getByRole('radio', { name: 'Dusk', checked: true }).waitFor();

  await kez.page.getByRole('button', { name: 'Close' }).click();
  await kez.page.getByRole('button', { name: 'Discard' }).click();
  await kez.page.getByRole('feed').getByRole('article').first().waitFor();
  await openRoomEditor(kez);
  await kez.page.getByRole('radio', { name: 'Daytime', checked: true }).waitFor();
});

test('everybody can use the editor, whose panels show pictures of all choices', async () => {
  const { page } = kez;
  await openRoomEditor(kez, {});
  expect(await findBarriers(page, 'room-editor')).toEqual([]);
  for (const [panel, group] of [
    ['Furniture', 'Bed'],
    ['Room', 'Room type'],
  ] as const) {
    await page.getByRole('button', { name: panel, exact: true }).click();
    await page.getByRole('radiogroup', { name: group }).locator('img').nth(2).waitFor();
  }
});
