import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startKez } from '../dev/driver/kez';

const mira = {
  id: 'c0ffee00-0000-4000-8000-000000000001',
  name: 'Mira',
  persona: { source: 'a gardener', expanded: 'A gardener.' },
  created: '',
  portrait_image: './img/companions/juk-small.png',
};

test('a companion on the desktop comes back at the start, answers a click, and leaves at the quit', async () => {
  const kez = await startKez({
    env: { KEZ_KEZLINK_FAKE_DESKTOP: '1', KEZ_ANALYTICS_DEV: '1' },
    prepare: async (userData) => {
      const profile = join(userData, 'profiles/local');
      await mkdir(join(profile, 'characters'), { recursive: true });
      await writeFile(join(profile, 'characters', `${mira.id}.json`), JSON.stringify(mira));
      const kezlink_moved_in = { character_id: mira.id, moved_in_at: 1 };
      await writeFile(join(profile, 'config.json'), JSON.stringify({ kezlink_moved_in }));
    },
  });
  const room = await kez.room();
  await room.getByRole('img', { name: 'Mira' }).first().waitFor();
  kez.cloud.reply('who pokes there?');
  // Wait until she has entered.
  await expect.poll(() => kez.cloud.events.map(({ event }) => event)).toContain('kezlink_entrance');
  await room.mouse.click(960, 650);
  await room.getByText('who pokes there?').waitFor();

  const { page } = kez;
  // The brush opens the window over the desktop, where the room is.
  const size = () => page.evaluate(() => [innerWidth, innerHeight]);
  const before = await size();
  const brush = await room.getByRole('button', { name: 'Edit room' }).boundingBox();
  if (!brush) throw new Error('the dock has no brush');
  await room.mouse.click(brush.x + brush.width / 2, brush.y + brush.height / 2);
  await expect.poll(size).toEqual([1920, 1080]);
  await page.getByRole('radio', { name: 'Night' }).click();
  // Its top doesn't drag the window, but belongs to the room.
  await page.evaluate(() => {
    window.addEventListener('pointerdown', ({ clientY }) => {
      document.body.dataset.pressed = `${clientY}`;
    });
  });
  await page.mouse.click(960, 10);
  expect(await page.evaluate(() => document.body.dataset.pressed)).toBe('10');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect.poll(size).toEqual(before);
  const { state } = await page.evaluate((id) => window.kez.kezlinkRoomGet(id), mira.id);
  expect(state.time).toBe('night');

  // A quit must also end a room process that hangs, or the room would stay on the desktop.
  // On a busy machine, the program may have replaced the first one.
  const [, host] = [...kez.log.matchAll(/host \d+: spawned (\d+)/g)].at(-1) ?? [];
  process.kill(Number(host), 'SIGSTOP');
  await kez.quit();
});
