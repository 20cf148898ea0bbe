import { expect, onTestFinished, test, vi } from 'vitest';
import { events, game, health, pass, playScenes, scene, use } from './testScenes';
import { HER } from './testWorld';

playScenes();

test.each([
  [
    'freezing',
    'winter',
    -15,
    ['log', 'log', 'cutgrass', 'cutgrass', 'cutgrass'],
    'a campfire burns',
  ],
  [
    'overheating',
    'summer',
    90,
    ['nitre', 'nitre', 'cutgrass', 'cutgrass', 'cutgrass'],
    'a fire burns that cools',
  ],
])(
  'when she is %s she hears of it in time, and a fire saves her',
  async (what, season, air, bag, done) => {
    await scene(
      bag,
      `Set.season("${season}") Set.temperature(${air}) kezplace("researchlab", 5, 5)`,
    );
    await expect.poll(() => events.join()).toContain(`You are ${what}`);
    expect(await health()).toBeGreaterThan(0.8);
    expect(await use('tend_fire')).toBe(done);
    const degrees = () => game.run(`${HER} return her.components.temperature.current`);
    await expect.poll(degrees).toSatisfy((now: number) => now > 10 && now < 60);
    expect(await health()).toBeGreaterThan(0.7);
  },
);

test('she makes a fire in winter by herself', async () => {
  await scene(
    ['axe'],
    `${HER} Set.season("winter") Set.temperature(-20) her.components.temperature.current = -5
    her.components.health:SetPercent(0.8)
    kezplace("evergreen", 8, 0)
    for i = 1, 3 do kezplace("cutgrass", 6, i) end`,
  );
  await expect.poll(() => events.join()).toContain('a fire against the weather');
  expect(await game.run('return FindEntity(kezsam, 20, nil, { "campfire" }) ~= nil')).toBe(true);
});

test('a robot gets dry at a fire in the rain by herself', async () => {
  await scene(
    ['axe', 'cutgrass', 'cutgrass', 'cutgrass'],
    `${HER} her.kez.prefab, her.prefab, TheWorld.state.israining = "wx78", "wx78", true
    her.components.moisture.moisture = 30
    her.components.health:SetPercent(0.8)
    kezplace("evergreen", 8, 0)`,
  );
  const moisture = () => game.run(`${HER} return her.components.moisture:GetMoisture()`);
  await expect.poll(moisture).toBeLessThan(15);
  expect(await health()).toBeGreaterThan(0.4);
  await game.run(
    `${HER} her.kez.prefab, her.prefab, TheWorld.state.israining = "wendy", "wendy", false`,
  );
});

test('in summer she waits for Sam in the shade', async () => {
  await scene(
    [],
    `${HER} Set.season("summer") Set.temperature(85) her.components.temperature.current = 65
    keztree = kezplace("evergreen", 10, 0)`,
  );
  await expect.poll(() => game.run(`${HER} return her:IsNear(keztree, 2)`)).toBe(true);
  await pass(20);
  expect(await health()).toBe(1);
});

test('on a hot night she makes a torch, and keeps away from the fire', async () => {
  await scene(
    [],
    `${HER} Set.season("summer") Set.temperature(86) her.components.temperature.current = 60
    for i = 1, 3 do kezplace("grass", 8, i * 2) kezplace("sapling", -8, i * 2) end
    kezplace("evergreen", 12, 0)
    local pit = kezplace("firepit", 0, 3)
    pit.components.fueled.currentfuel = 999
    pit.components.burnable:Ignite()
    Set.phase("dusk") Set.timeinphase(0.5)`,
  );
  await pass(20);
  await game.run('Set.phase("night")');
  await pass(75);
  expect(await health()).toBe(1);
});

test('when the weather nearly kills her, she makes a fire and then does what she was asked for', async () => {
  // She helps herself at most once in 45 seconds, and has done so in the tests before.
  const { now } = Date;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + 60_000);
  onTestFinished(() => void vi.restoreAllMocks());
  await scene(
    ['axe'],
    `${HER} Set.season("winter") Set.temperature(-20) her.components.temperature.current = -5
    her.components.health:SetPercent(0.4)
    for i = 1, 6 do kezplace("evergreen", 12, i * 3) kezplace("grass", -8, i) end`,
  );
  expect(await use('get', { item: 'wood', count: 12 })).toBe('you have 12 log');
  expect(events.join()).toContain('You have got yourself a fire against the weather');
});
