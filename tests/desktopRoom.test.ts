import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { StageRequest } from '#shared/rooms/stage';
import { startKez } from '../dev/driver/kez';

const mira = {
  id: 'c0ffee00-0000-4000-8000-000000000001',
  name: 'Mira',
  persona: { source: 'a gardener', expanded: 'A gardener.' },
  created: '',
  portrait_image: './img/companions/juk-small.png',
};

test('she lives on the desktop until she moves out, and answers a click there', async () => {
  const kez = await startKez({
    env: { KEZ_KEZLINK_FAKE_DESKTOP: '1', KEZ_ANALYTICS_DEV: '1' },
    prepare: async (userData) => {
      const folder = join(userData, 'profiles/local/characters');
      await mkdir(folder, { recursive: true });
      await writeFile(join(folder, `${mira.id}.json`), JSON.stringify(mira));
    },
  });
  const status = () => kez.page.evaluate(() => window.kez.kezlinkHostStatus());

  // So she comes in without waiting for the window to step aside.
  const start = (id: string) => window.kez.kezlinkHostStart(id, { entrance: 'first_link' });
  await kez.page.evaluate(start, mira.id);
  const room = await kez.room();
  await room.getByRole('img', { name: 'Mira' }).waitFor();
  kez.cloud.reply('who pokes there?');
  // She has come in.
  await expect.poll(() => kez.cloud.events.map(({ event }) => event)).toContain('kezlink_entrance');
  await room.mouse.click(960, 650);
  await room.getByText('who pokes there?').waitFor();

  const size = () => kez.page.evaluate(() => [innerWidth, innerHeight]);
  const stage = (request: StageRequest) =>
    kez.page.evaluate((request) => window.kez.kezlinkStage(request), request);
  const before = await size();
  expect(await stage({ action: 'enter', purpose: 'editor', characterId: mira.id })).toEqual({
    ...{ ok: true, frame: { x: 0, y: 0, w: 1920, h: 1080 } },
  });
  await expect.poll(size).toEqual([1920, 1080]);
  expect(await stage({ action: 'exit', reveal: false })).toEqual({ ok: true });
  await expect.poll(size).toEqual(before);

  // A host that hangs goes with the program all the same, and her room comes back with it.
  const [, host] = /host 1: spawned (\d+)/.exec(kez.log) ?? [];
  process.kill(Number(host), 'SIGSTOP');
  await kez.quit();
  await kez.start();
  await expect.poll(status).toMatchObject({ characterId: mira.id });

  await kez.page.evaluate(() => window.kez.kezlinkHostStop());
  expect(await status()).toMatchObject({ state: 'off', characterId: null });
  expect(await kez.page.evaluate(() => window.kez.getConfig())).toMatchObject({
    kezlink_moved_in: null,
  });
});
