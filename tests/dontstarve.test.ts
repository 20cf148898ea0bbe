import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { CloudRequest } from '../dev/cloud/script';
import { Game } from '../dev/dontstarve/game';
import { missingLua } from '../dev/dontstarve/lua';
import { startKez } from '../dev/driver/kez';

const { juk } = DEFAULT_CHARACTER_UUIDS;
const missing = missingLua();
/** A day has eight minutes. */
const SPEED = 20;
const A_DAY = { timeout: 90_000 };

const inGame = ({ body }: CloudRequest) => JSON.stringify(body).includes('# PLAYING');

const SAM = `
  kezsam = SpawnPrefab("wilson")
  kezsam.name, kezsam.userid = "Sam", "KU_1"`;
const LAND = `${SAM}
  local function grow(prefab, count, distance)
    for i = 1, count do
      local angle = i * 2.4
      SpawnPrefab(prefab).Transform:SetPosition(distance * math.cos(angle), 0, distance * math.sin(angle))
    end
  end
  grow("evergreen", 6, 16)
  grow("grass", 8, 9)
  grow("sapling", 8, 11)
  grow("berrybush", 5, 13)
  grow("flint", 2, 6)
  Set.days(true)`;

const HER = `local her = FindEntity(kezsam, 1000, nil, { "kez_companion" })`;

test('a companion fetches wood, lives through a day and a night, and follows the player into a cave', async ({
  skip,
}) => {
  skip(missing !== undefined, missing);
  const kez = await startKez({
    variant: 'anyPort',
    async prepare(userData) {
      const profile = join(userData, 'profiles/local');
      await mkdir(profile, { recursive: true });
      await writeFile(join(profile, 'config.json'), JSON.stringify({ preferred_name: 'Sam' }));
    },
  });
  const { page, cloud } = kez;
  const port = () => /discovery listening on 127\.0\.0\.1:(\d+)/.exec(kez.log)?.[1];
  await expect.poll(port).toBeDefined();
  const [game, caves] = await Promise.all(
    [false, true].map((isCave) => Game.start({ appPort: Number(port()), speed: SPEED, isCave })),
  );
  if (!game || !caves) throw new Error('no game');
  try {
    await game.run(LAND);
    const world = () => page.evaluate(() => window.kez.worldCheckNow('dontstarve'));
    await expect.poll(world).toMatchObject({ kind: 'open' });
    cloud.reply('there you are', { when: inGame });
    await page.evaluate((id) => window.kez.summon(id, 'dontstarve'), juk);
    await expect.poll(() => game.texts('bubble')).toContain('there you are');
    const body = await game.run(`${HER} return her.GUID`);

    const tools = [
      { name: 'get', input: { item: 'wood', count: 4 } },
      { name: 'give', input: { item: 'wood' } },
    ];
    cloud.reply('on it', { when: inGame, tools });
    await game.run(
      `Networking_Say(kezsam.GUID, "KU_1", "Sam", "wilson", "get me some wood?", nil, false, false)`,
    );
    await expect
      .poll(() => game.run(`return kezsam.components.inventory:Has("log", 4)`))
      .toBe(true);

    await expect.poll(() => game.run('return TheWorld.state.phase'), A_DAY).toBe('night');
    await expect.poll(() => game.run('return TheWorld.state.cycles'), A_DAY).toBe(1);
    expect(await game.run(`${HER} return her.GUID`)).toBe(body);
    expect(await game.run(`${HER} return her.components.health:GetPercent()`)).toBeGreaterThan(0.5);
    await game.run('kezsam:Remove()');
    await caves.run(SAM);
    const hasFollowed = `${HER} return her ~= nil and her.components.inventory:FindItem(function(item) return item.prefab == "axe" end) ~= nil`;
    await expect.poll(() => caves.run(hasFollowed)).toBe(true);
    expect([...game.texts('error'), ...caves.texts('error')]).toEqual([]);
    // She takes care of herself without asking a model.
    expect(cloud.requests.filter(inGame).length).toBeLessThan(9);
    expect(kez.log).not.toContain('the helper failed');
  } finally {
    await Promise.all([game.stop(), caves.stop()]);
  }
});
