import { once } from 'node:events';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, inject, test } from 'vitest';
import { COMPANION, DesktopRoom, TOKEN } from '../dev/driver/desktopRoom';

const PORTRAIT = 'src/renderer/public/img/companions/juk.png';

let room: DesktopRoom;
let page: Page;

beforeAll(async () => {
  const housing = { name: 'Juk', room: { time: 'day' }, portrait: PORTRAIT } as const;
  room = await DesktopRoom.start(inject('program'), housing);
  room.send({ type: 'arrival', arrival: { mode: 'wait', trigger: 'move_in' } });
  page = await room.page();
});
afterAll(() => room.end());

test('a separate process shows the room, and identifies itself', async () => {
  expect(room.messages[0]).toEqual({ type: 'hello', pid: room.process.pid, token: TOKEN });
  await expect.poll(() => room.find('attached')).toMatchObject({ layout: 'fake', reattach: false });
  await expect
    .poll(() => room.find('first-frame'))
    .toMatchObject({ verified: true, hidden: false });
});

test('the page gets only the pictures of its own room', async () => {
  const status = (url: string) => page.evaluate(async (it) => (await fetch(it)).status, url);
  expect(await status('kez-room://_portrait/juk.png')).toBe(200);
  expect(await status('kez-room://cozy/chair/wing_chair-day.webp')).toBe(200);
  expect(await status('kez-room://cozy/manifest.json')).toBe(404);
});

test('the companion enters once her picture is loaded, and speaks', async () => {
  await page.getByRole('status').getByText('Inviting Juk…').waitFor();
  expect(room.find('arrived')).toBeUndefined();
  room.send({ type: 'arrival', arrival: { mode: 'enter', trigger: 'move_in' } });
  await page.getByRole('img', { name: 'Juk' }).waitFor();
  await expect.poll(() => room.find('arrived')).toMatchObject({ played: true, kind: 'portrait' });
  room.send({ type: 'line', text: 'You are back.', kind: 'idle' });
  await page.getByText('You are back.').waitFor();
});

test('clicks on the companion and on the dock reach the program', async () => {
  const middle = ({ x, y, width, height }: DOMRect) => [x + width / 2, y + height / 2] as const;
  const press = async (name: string) => {
    const box = await page
      .getByRole('button', { name })
      .evaluate((it) => it.getBoundingClientRect());
    await page.mouse.click(...middle(box));
  };
  await expect.poll(() => room.find('box')).toMatchObject({ dock: [{ id: 'edit' }, {}, {}] });
  const figure = await page
    .locator('[data-kezlink-hit]')
    .evaluate((it) => it.getBoundingClientRect());
  await page.mouse.click(...middle(figure));
  await expect.poll(() => room.find('click')).toEqual({ type: 'click', kind: 'click' });

  await press('Move out');
  await page.getByText('Move out?').waitFor();
  expect(room.find('dock')).toBeUndefined();
  await press('Move out');
  await expect.poll(() => room.find('dock')).toEqual({ type: 'dock', action: 'moveout' });
  await page.locator('[data-dock-awake="1"]').waitFor();
});

test('the program answers requests for her face', async () => {
  const face = page.evaluate((id) => window.kez.facepackForCharacter(id), COMPANION);
  expect(await face).toBeNull();
  expect(room.find('call')).toMatchObject({ method: 'facepackForCharacter', args: [COMPANION] });
});

test('it ends with the program', async () => {
  room.leave();
  expect(await once(room.process, 'exit')).toEqual([0, null]);
  expect(await room.log()).toContain('shutdown (pipe closed)');
});
