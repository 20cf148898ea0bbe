import { expect, test } from 'vitest';
import { body, events, game, health, pass, playScenes, scene, use } from './testScenes';
import { HER } from './testWorld';

playScenes();

test('she fights back when a spider bites her, and lives', async () => {
  await scene(['spear'], `${HER} kezplace("spider", 5, 0).components.combat:SetTarget(her)`);
  await expect.poll(() => events).toContain('A spider attacks you, and you fight back.');
  await expect.poll(() => body.scene()).not.toMatch(/spider (right|\d)/);
  expect(await health()).toBeGreaterThan(0.6);
});

test('attacked on her way to the fire, she cooks afterwards', async () => {
  await scene(
    ['berries', 'spear'],
    `${HER} kezplace("campfire", 25, 0)
    kezplace("spider", 12, 0).components.combat:SetTarget(her)`,
  );
  expect(await use('cook', { item: 'berries' })).toBe('you cooked berries');
});

test('told to stop on the way to what she has lost, she fetches it later', async () => {
  await use('follow');
  await scene(['rope', 'flint'], `${HER} her.Transform:SetPosition(35, 0, 0)`);
  await game.run(`${HER} her.components.health:Kill()`);
  const command = () => game.run(`${HER} return her.kez.cmd and her.kez.cmd.kind`);
  await expect.poll(command).toBe('goto');
  const follow = body.stand();
  await pass(10);
  expect(body.scene()).toContain('bag: empty');
  follow();
  await expect.poll(() => events).toContain('You have your things back.');
  expect(body.scene()).toMatch(/bag: .*rope.*flint/);
});

test('told to build a fire, she has one, even if her body was faster', async () => {
  await scene(
    ['axe', 'cutgrass', 'cutgrass', 'cutgrass'],
    `${HER} Set.season("winter") Set.temperature(-20) her.components.temperature.current = -5
    her.components.health:SetPercent(0.7)
    kezplace("evergreen", 8, 0)`,
  );
  expect(await use('build', { what: 'a campfire' })).toBe('the campfire stands');
});

test('she hears hounds coming, arms herself and then does what she was asked for', async () => {
  await scene(
    [],
    `for i = 1, 10 do kezplace("grass", 8, i) end
    for i = 1, 3 do kezplace("sapling", -5, i) end
    kezplace("flint", 5, -5) kezplace("evergreen", 8, -8)`,
  );
  const logs = use('get', { item: 'log', count: 3 });
  await game.run(`${HER} her:PushEvent("houndwarning", 1)`);
  expect(await logs).toBe('you have 3 log');
  expect(body.scene()).toMatch(/grass suit|armorgrass/);
  await game.run(`${HER}
    for i = 1, 2 do kezplace("hound", 20, i).components.combat:SetTarget(her) end`);
  const hounds = () => game.run('return #TheSim:FindEntities(0, 0, 0, 60, { "hostile" })');
  await expect.poll(hounds).toBe(0);
  expect(await health()).toBeGreaterThan(0.5);
});

test('she leaves a fight when she is called, stopped or told to run', async () => {
  const fight = `kezboss = kezplace("deerclops", 6, 0)
    kezboss.components.health.currenthealth = 4000
    kezboss.components.combat.cooldown = 99
    kezboss.components.combat.lastattack = GetTime()
    kezboss.components.combat:SetTarget(kezsam)`;
  const isFighting = () => game.run(`${HER} return her.components.combat.target ~= nil`);
  const staysAway = async () => {
    for (let i = 0; i < 10; i++) {
      await new Promise((done) => setTimeout(done, 50));
      expect(await isFighting()).toBe(false);
    }
  };
  await scene([], fight);
  await expect.poll(isFighting).toBe(true);
  expect(await use('go')).toContain('you are there');
  await scene([], fight);
  await expect.poll(isFighting).toBe(true);
  const follow = body.stand();
  await expect.poll(isFighting).toBe(false);
  await staysAway();
  follow();
  await scene([], fight);
  await expect.poll(isFighting).toBe(true);
  expect(await use('run_away')).toBe('you run');
  await staysAway();
  // Others she still fights.
  await game.run('kezboss:Remove() kezplace("spider", 3, 0).components.combat:SetTarget(kezsam)');
  await expect.poll(isFighting).toBe(true);
});

test('she understands the names of the game, of the player’s language and of her own prompt', async () => {
  await scene(
    ['cutstone', 'cutstone', 'cutstone', 'papyrus', 'gears', 'red_cap', ...Array(6).fill('twigs')],
    `${HER}
    for _ = 1, 6 do her.components.inventory:GiveItem(SpawnPrefab("charcoal")) end
    kezplace("researchlab", 4, 4)
    kezplace("killerbee", 15, 0).components.health.currenthealth = 1
    kezplace("rock1", -9, 0) kezplace("evergreen", 4, -6)`,
  );
  expect(await use('build', { what: 'a crock pot' })).toBe('the crock pot stands');
  for (const item of ['papyrus', 'gears', 'a red mushroom cap', 'red caps']) {
    if (item === 'a red mushroom cap') {
      await expect(use('give', { item })).rejects.toThrow('you have no a red mushroom cap');
    } else {
      expect(await use('give', { item })).toMatch(/^gave 1 (papyrus|gears|red cap) to Samuel$/);
    }
  }
  expect(await use('go', { to: 'boulder' })).toContain('you are there');
  expect(await use('go', { to: 'the tree' })).toContain('you are there');
  expect(await use('fight', { target: 'killer bee' })).toBe('killed the killer bee');
  const ids = (names: string[], language = '') =>
    game.run(`${HER}
      package.loaded["kez/names"] = nil
      local before = STRINGS.NAMES.COOKPOT
      ${language}
      local ids = require("kez/names").Find(her, { "${names.join('","')}" })
      STRINGS.NAMES.COOKPOT = before
      return ids[1]`);
  expect(await ids(['board', 'boards'])).toBe('boards');
  const russian = 'STRINGS.NAMES.COOKPOT = "Казан"';
  expect(await ids(['казан', 'Казан'], russian)).toBe('cookpot');
  expect(await ids(['crock pot'], russian)).toBe('cookpot');
  expect(await ids(['cold fire'])).toBe('coldfire');
});

test('she hears that Sam has died, and revives him', async () => {
  await scene(['reviver', 'reviver'], 'kezsam.components.health:Kill()');
  await expect.poll(() => events.join()).toContain('Samuel has died');
  await expect.poll(() => body.scene()).toContain('dead, and a ghost now');
  expect(events.join()).not.toContain('in the dark');
  expect(await use('give', { item: 'telltale heart' })).toContain('who comes back to life');
  expect(await game.run('return kezsam:HasTag("playerghost")')).toBe(false);
  await game.run('kezsam.components.health:SetPercent(1) kezsam.components.health:Kill()');
  const deaths = () => events.filter((event) => event.startsWith('Samuel has died'));
  await expect.poll(deaths).toHaveLength(2);
  await expect.poll(() => game.run('return kezsam:HasTag("playerghost")')).toBe(true);
  expect(await use('give', { item: 'telltale heart' })).toContain('who comes back to life');
});

test('a pig eats what she gives it, and refuses the rest', async () => {
  await scene(['meat', 'log'], 'kezpig = kezplace("pigman", 4, 0)');
  await expect(use('give', { item: 'log', to: 'pig' })).rejects.toThrow("pig doesn't take log");
  expect(await use('give', { item: 'meat', to: 'pig' })).toBe('gave 1 meat to pig');
  expect(await game.run(`${HER} return kezpig.components.follower.leader == her`)).toBe(true);
});

test('beside a large farm she still sees Sam, the chest and the fire', async () => {
  await scene(
    ['berries'],
    `for i = 1, 72 do kezplace("farm_plant_carrot", 3 + i % 9, i / 9) end
    for i = 1, 20 do kezplace("wall_stone", 4, i / 4) end
    kezplace("icebox", -9, 0) kezplace("treasurechest", -8, 0) kezplace("firepit", -11, 0)
    kezsam.Transform:SetPosition(-12, 0, 0)`,
  );
  await expect.poll(() => body.scene()).toMatch(/Samuel: \d+ steps away(.|\n)*fire pit/);
  expect(await use('cook', { item: 'berries' })).toBe('you cooked berries');
  const where = 'the ice box';
  const put = { do: 'put', item: 'roasted berries', where };
  expect(await use('chest', put)).toBe('stored 1 roasted berries');
  const icebox = 'FindEntity(kezsam, 30, nil, { "fridge" })';
  expect(
    await game.run(
      `return ${icebox}.components.container:FindItem(function() return true end).prefab`,
    ),
  ).toBe('berries_cooked');
});

test.each([
  ['wigfrid', ['berries', 'bird_egg'], 'bird_egg', false],
  ['warly', ['berries', 'perogies'], 'perogies', true],
  ['wurt', ['meat', 'berries'], 'berries', false],
  ['wormwood', ['perogies'], 'perogies', false],
  ['wx78', ['gears', 'perogies'], 'perogies', true],
  ['wilson', ['berries', 'perogies'], 'perogies', true],
])('%s with %j eats %s', async (prefab, bag, eaten, heals) => {
  const choice = await game.run(`
    local inst = SpawnPrefab(require("kez/survivors").GameName("${prefab}"))
    inst.kez = { prefab = "${prefab}" }
    inst.components.health:SetPercent(0.3)
    for _, item in ipairs({ "${bag.join('","')}" }) do inst.components.inventory:GiveItem(SpawnPrefab(item)) end
    local Food = require("kez/food")
    local heal = Food.HealAction(inst)
    local result = { Food.Choose(inst, false).prefab, heal ~= nil }
    inst:Remove()
    return result`);
  expect(choice).toEqual([eaten, heals]);
});

test('what is in a worn backpack is hers, and it has room', async () => {
  await scene(
    [],
    `${HER}
    local pack = SpawnPrefab("backpack")
    her.components.inventory:Equip(pack)
    pack.components.container:GiveItem(SpawnPrefab("flint"))
    for _ = 1, 15 do her.components.inventory:GiveItem(SpawnPrefab("axe")) end
    kezplace("log", 3, 0)`,
  );
  await expect.poll(() => body.scene()).toMatch(/bag: .*flint/);
  expect(await use('get', { item: 'log', count: 1 })).toBe('you have log');
  expect(await use('give', { item: 'flint' })).toBe('gave 1 flint to Samuel');
});

test('she knows the host of a world with caves by its administrator', async () => {
  const host = (server: string, admin: string) =>
    game.run(`Set.host("${server}") Set.admin("${admin}")
      local Around = require("kez/around")
      local result = { Around.HostId(), #Around.Guests() }
      Set.host("KU_1") Set.admin("KU_1")
      return result`);
  expect(await host('KU_1', 'KU_1')).toEqual(['KU_1', 0]);
  expect(await host('KU_server', 'KU_1')).toEqual(['KU_1', 0]);
  expect(await host('KU_server', 'nobody')).toEqual(['KU_server', 1]);
});

test('badly hurt at night, she takes her torch along when she runs', async () => {
  await scene(
    ['torch'],
    `${HER} kezplace("hound", 6, 0).components.combat:SetTarget(her)
    her.components.health:SetPercent(0.3)
    Set.phase("night")`,
  );
  const begun = await game.run<number>('return GetTime()');
  const held = () =>
    game.run(`${HER}
    local hand = her.components.inventory:GetEquippedItem("hands")
    return hand and hand.prefab`);
  await expect.poll(held).toBe('torch');
  expect(await game.run('return GetTime()')).toBeLessThan(begun + 2);
});

test('she says that water separates her from Sam', async () => {
  await use('follow');
  await scene(
    [],
    `Set.ground(function(x) return x < 10 end) kezsam.Transform:SetPosition(30, 0, 0)`,
  );
  await expect.poll(() => events.join()).toContain('no way to walk to Samuel');
});

test('she makes her fire away from trees if there is room', async () => {
  const distance = await game.run<number>(`kezscene() ${HER}
    for i = 1, 8 do
      kezplace("evergreen", 2 + 3 * math.cos(i * 0.4), 3 * math.sin(i * 0.4)):AddComponent("burnable")
    end
    local point = require("kez/placement").Find(her, GetValidRecipe("campfire"), 2, 7)
    local nearest = 99
    for _, tree in ipairs(TheSim:FindEntities(0, 0, 0, 30, { "CHOP_workable" })) do
      nearest = math.min(nearest, math.sqrt(tree:GetDistanceSqToPoint(point:Get())))
    end
    return nearest`);
  expect(distance).toBeGreaterThanOrEqual(4);
});

test('beside two machines, she learns at the one that teaches it', async () => {
  await scene(
    ['goldnugget', 'goldnugget', 'gears', 'cutstone'],
    'kezplace("researchlab", 4, 0) kezplace("researchlab2", 6, 0)',
  );
  expect(await use('build', { what: 'ice box' })).toBe('the ice box stands');
});

test('she breaks only the rocks that hold what she wants, and says truly what she can’t get', async () => {
  await scene(
    ['pickaxe'],
    `kezrocks = { kezplace("rock1", 5, 0), kezplace("statuemaxwell", 5, 3), kezplace("rock2", 12, 0) }
    kezplace("rock_ice", 14, 0)`,
  );
  expect(await use('get', { item: 'gold', count: 1 })).toBe('you have gold nugget');
  expect(await use('get', { item: 'ice', count: 2 })).toBe('you have 2 ice');
  expect(
    await game.run(
      'return { kezrocks[1]:HasTag("MINE_workable"), kezrocks[2]:HasTag("MINE_workable") }',
    ),
  ).toEqual([true, true]);
  await expect(use('get', { item: 'honey' })).rejects.toThrow("you can't make it");
});

test('she sees that Sam is badly hurt, gives everything, and eats when asked', async () => {
  await scene(
    ['berries', 'berries', 'log', 'flint'],
    `kezsam.components.health:SetPercent(0.1) ${HER} her.components.hunger:SetPercent(0.5)`,
  );
  await expect.poll(() => body.scene()).toContain('with only 10 % health');
  expect(await use('use', { item: 'berries' })).toBe('you ate berries');
  expect(await use('give', { item: 'everything' })).toBe(
    'gave 1 berries to Samuel, gave 1 log to Samuel, gave 1 flint to Samuel',
  );
});

test.each([
  ['get', { item: 'thermal stone' }, 'you have thermal stone'],
  ['get', { item: 'a sapling' }, 'you have sapling'],
  ['get', { item: 'red mushroom', count: 1 }, 'you have red cap'],
  ['get', { item: 'spider gland' }, 'the spider gland here is somebody'],
  ['get', { item: 'the spider gland by the chest', allowed: true }, 'you have spider gland'],
  ['cook', { item: 'flint' }, "flint can't be cooked"],
  ['get', { item: 'winter clothes' }, 'you know of nothing called "winter clothes": try'],
  ['build', { what: 'a machine' }, 'nothing called "a machine", but of: science machine'],
  ['build', { what: 'thermal stone' }, 'the thermal stone is in your bag'],
  ['fight', { target: 'beefalo' }, 'the beefalo is too strong for you'],
  ['use', { item: 'food' }, 'you ate berries'],
  ['chest', { do: 'put', item: 'everything' }, 'stored 10 rocks, stored 3 flint, stored 1 shovel'],
])('asked to %s %j, she says: %s', async (tool, input, answer) => {
  await scene(
    [...Array(10).fill('rocks'), 'flint', 'flint', 'flint', 'shovel', 'berries', 'pickaxe'],
    `${HER} kezplace("researchlab2", 5, 0) kezplace("treasurechest", 0, 5) kezplace("spidergland", 0, 6)
    kezplace("sapling", 20, 0) kezplace("red_mushroom", 8, 8) kezplace("beefalo", -15, 0)
    her.components.inventory:Equip(her.components.inventory:FindItem(function(item) return item.prefab == "pickaxe" end))`,
  );
  const said = await use(tool, input).catch((error: Error) => error.message);
  expect(said).toContain(answer);
});

test.each([
  ['cook', { item: 'berries', count: 'all' }, 'you cooked 3 berries'],
  ['cook', { item: 'berries', count: 5 }, 'you cooked 3 berries, and have no more'],
  ['get', { item: 'flint', count: 'some' }, 'you find no flint around here'],
  ['get', { item: 'chest' }, 'the chest stands'],
  ['give', { item: 'rope', count: 'all' }, 'gave 2 rope to Samuel'],
  ['give', { item: '1 rope' }, 'gave 1 rope to Samuel'],
])('of %s %j, she reports what has happened: %s', async (tool, input, answer) => {
  await scene(
    [...Array(3).fill('berries'), ...Array(3).fill('boards'), 'rope', 'rope'],
    'kezplace("campfire", 4, 0) kezplace("researchlab", -4, 0)',
  );
  const said = await use(tool, input).catch((error: Error) => error.message);
  expect(said).toBe(answer);
});

test('she puts things into the chest beside Sam, and later finds them there', async () => {
  await scene(
    ['rope'],
    `kezchests = { kezplace("treasurechest", 4, 0), kezplace("treasurechest", -2, 0), kezplace("treasurechest", -4, 0) }
    kezsam.Transform:SetPosition(-4, 0, 1)`,
  );
  expect(await use('chest', { do: 'put', item: 'rope' })).toBe('stored 1 rope');
  const isThere =
    'return kezchests[3].components.container:FindItem(function() return true end) ~= nil';
  expect(await game.run(isThere)).toBe(true);
  await game.run('kezsam.Transform:SetPosition(4, 0, 1)');
  expect(await use('chest', { do: 'take', item: 'rope' })).toBe('took 1 rope');
});

test('a creature that vanishes during a fight doesn’t count as killed', async () => {
  await scene(['spear'], 'kezspider = kezplace("spider", 25, 0)');
  const fight = use('fight', { target: 'spider' });
  const command = () => game.run(`${HER} return her.kez.cmd and her.kez.cmd.kind`);
  await expect.poll(command).toBe('attack');
  await game.run('kezspider:Remove()');
  await expect(fight).rejects.toThrow('the spider is gone: it got away');
});

test('far away, she looks near Sam before she says that there is no wood', async () => {
  await use('follow');
  await scene(['axe'], `${HER} kezplace("evergreen", -10, 0) her.Transform:SetPosition(45, 0, 0)`);
  expect(await use('get', { item: 'wood', count: 1 })).toBe('you have log');
});

test('when she leaves, Walter’s dog drops what it carries', async () => {
  await game.run(`${HER}
    kezdismissed = her.components.named.sent == "Mira" and "not yet"
    her.woby = SpawnPrefab("hound")
    her:ListenForEvent("ms_playerreroll", function() kezdismissed = true end)`);
  expect(await game.run('return kezdismissed')).toBe('not yet');
  await body.leave();
  await expect.poll(() => game.run('return kezdismissed')).toBe(true);
});
