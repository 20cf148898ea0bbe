import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import { startWithFarm } from './farm';

const { juk } = DEFAULT_CHARACTER_UUIDS;

test('a companion joins a game, and leaves it', async () => {
  const kez = await startWithFarm();
  const { page } = kez;
  await page.evaluate((id) => window.kez.summon(id, 'stardew'), juk);
  expect(await page.evaluate(() => window.kez.getBotStatuses())).toMatchObject([
    { characterId: juk, kind: 'online', game: 'stardew' },
  ]);
  await page.evaluate((id) => window.kez.stop(id), juk);
  expect(await page.evaluate(() => window.kez.getBotStatuses())).toEqual([]);
});
