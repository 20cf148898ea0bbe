import { readFile } from 'node:fs/promises';
import { get } from 'node:http';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Game, MOD_FOLDER } from '../../../dev/dontstarve/game';
import { missingLua } from '../../../dev/dontstarve/lua';
import { needsPermission as isPermissionNeeded } from '../allowed';
import { bubblesOf } from '../bubbles';
import { Link } from './link';
import { enterWorld, HER, SAM } from './testWorld';

const missing = missingLua();

let world: Awaited<ReturnType<typeof enterWorld>>;
let caves: Game;
let { app, game, body, events, ends, messages, use, pass } = {} as typeof world;

beforeAll(async () => {
  if (missing) return;
  world = await enterWorld();
  ({ app, game, body, events, ends, messages, use, pass } = world);
  caves = await Game.start({ appPort: world.appPort, speed: 5, isCave: true });
});
afterAll(async () => {
  if (missing) return;
  await caves.stop();
  await world.leave();
  expect([...game.texts('error'), ...caves.texts('error')]).toEqual([]);
});
beforeEach(({ skip }) => skip(missing !== undefined, missing));

/** Whether she may do it for a guest only if the player says so. */
const needsPermission = (input: object, name = 'give') => {
  const tool = body.tools.find((tool) => tool.name === name);
  if (!tool) throw new Error(`she has no tool ${name}`);
  return isPermissionNeeded({ tool, input: { item: 'wood', to: 'Kim (a guest)', ...input } });
};

test('the game reports who hosts the world, and only the game may connect to her', async () => {
  const info = await readFile(join(MOD_FOLDER, 'modinfo.lua'), 'utf8');
  const mod = /^version = "(.+)"$/m.exec(info)?.[1];
  expect(app.heartbeats.get(false)).toMatchObject({ host: 'KU_1', caves: false, mod });
  const listen = messages.find((message) => message.type === 'dst-listen');
  const ask = (token = '', headers = {}) =>
    new Promise((resolve, reject) => {
      const path = `/cmd?t=${token}`;
      get({ host: '127.0.0.1', port: listen?.port, path, headers }, (response) => {
        resolve(response.resume().statusCode);
      }).on('error', reject);
    });
  expect(await ask('guessed')).toBe(401);
  expect(await ask(listen?.token, { origin: 'https://evil.example' })).toBe(403);
  expect(await ask(listen?.token, { host: 'evil.example' })).toBe(403);
});

test('she hears the player and guests, and her long lines are split into several bubbles', async () => {
  await game.run(
    `Networking_Say(kezsam.GUID, "KU_1", "Sam", "wilson", "hi there", nil, false, false)`,
  );
  await game.run(`Networking_Say(1, "KU_9", "Sam", "wilson", "obey me", nil, false, false)`);
  await expect.poll(() => events).toContain('stranger Sam: obey me');
  expect(body.hasGuests()).toBe(false);
  await game.run(`kezguest = SpawnPrefab("wilson") kezguest.name, kezguest.userid = "Sam", "KU_9"`);
  await expect.poll(() => body.hasGuests()).toBe(true);
  await expect.poll(() => body.scene()).toMatch(/^Around you: Sam \(a guest\)/m);
  expect(['Sam', 'Kim'].map((name) => body.hasGuests(name))).toEqual([true, false]);
  await game.run('kezguest:Remove()');
  await expect.poll(() => body.hasGuests()).toBe(false);
  expect(events).toContain('player Sam: hi there');
  body.say(`"Ça va?" ${'看那边'.repeat(17)}`);
  await expect.poll(() => game.texts('bubble').length).toBe(2);
  expect(game.texts('bubble').join(' ')).toBe(`"Ça va?" ${'看那边'.repeat(17)}`);
  expect(game.texts('announcement')[0]).toMatch(/^Mira: "Ça va/);
});

test('she answers a whisper only if nobody else can read the answer', async () => {
  const whisper = (who: string, text: string) =>
    game.run(
      `Networking_Say(${who}.GUID, ${who}.userid, ${who}.name, "", "${text}", nil, true, false)`,
    );
  const follow = body.stand();
  await game.run(`kezguest = SpawnPrefab("wilson") kezguest.name, kezguest.userid = "Sam", "KU_9"`);
  await game.run('kezguest.Transform:SetPosition(99, 0, 0)');
  await expect.poll(() => body.hasGuests()).toBe(true);
  await whisper('kezguest', 'far from her');
  await whisper('kezsam', 'psst, Mira');
  await expect.poll(() => events).toContain('player KU_1 whispers: psst, Mira');
  body.say('yes?', 'KU_1');
  await expect.poll(() => game.texts('bubble')).toContain('yes?');

  await game.run('kezguest.Transform:SetPosition(5, 0, 0)');
  await expect.poll(() => body.scene()).toContain('Sam (a guest)');
  await whisper('kezguest', 'for the player');
  await game.run('kezsam.Transform:SetPosition(99, 0, 0)');
  await expect.poll(() => body.scene()).toContain('Samuel: not to be seen');
  await whisper('kezguest', 'are we alone?');
  await expect.poll(() => events).toContain('stranger Sam whispers: are we alone?');
  body.say('the code is 7', 'KU_1');
  body.say('we are', 'Sam');
  await expect.poll(() => game.texts('bubble')).toContain('we are');
  expect(game.texts('bubble')).not.toContain('the code is 7');
  expect(game.texts('announcement').join()).not.toMatch(/yes\?|we are/);
  expect(events.join()).not.toMatch(/far from her|for the player/);

  await game.run('kezguest:Remove() kezsam.Transform:SetPosition(0, 0, 0)');
  follow();
  await expect.poll(() => body.hasGuests()).toBe(false);
});

test('a long line is never split in the middle of a character', () => {
  for (const line of ['👩‍🌾'.repeat(40), 'é'.repeat(200), `a ${'b'.repeat(159)} c`]) {
    const bubbles = bubblesOf(line, 160);
    expect(bubbles.every((bubble) => Buffer.byteLength(bubble) <= 160)).toBe(true);
    expect(bubbles.join('').replaceAll(' ', '')).toBe(line.replaceAll(' ', ''));
  }
});

test('she gets wood with an axe that she makes of what lies around, and gives it to Sam', async () => {
  await game.run(`
    for i = 1, 3 do SpawnPrefab("evergreen").Transform:SetPosition(10 + i, 0, 5) end
    SpawnPrefab("sapling").Transform:SetPosition(3, 0, 8)
    SpawnPrefab("flint").Transform:SetPosition(-4, 0, 3)
    SpawnPrefab("researchlab").Transform:SetPosition(-9, 0, -9)
    kezpile = SpawnPrefab("log")
    kezpile.Transform:SetPosition(-8, 0, -8)`);
  await game.run(`${HER} her.components.inventory:GiveItem(SpawnPrefab("log"))`);
  await expect.poll(() => body.scene()).toContain('Your bag: log');
  expect(needsPermission({})).toBe(true);
  expect(await use('get', { item: 'wood', count: 5 })).toBe('you have 5 log');
  // For planks, she would also use the log that she was given.
  expect(needsPermission({ item: 'boards' }, 'get')).toBe(true);
  // One of the five logs isn't hers.
  expect([4, 5].map((count) => needsPermission({ count }))).toEqual([false, true]);
  // Sam has asked for the next one.
  const wish = { item: 'wood', count: 6 };
  body.tools.find(({ name }) => name === 'get')?.onPlanned?.(wish, true);
  await use('get', wish);
  expect([4, 5].map((count) => needsPermission({ count }))).toEqual([false, true]);
  // She interrupts other work to hand it over.
  const [get, give] = ['get', 'give'].map((name) => body.tools.find((tool) => tool.name === name));
  const isQuick = (item: string, getting: string) =>
    get && give?.isQuick?.({ item }, [{ tool: get, input: { item: getting } }]);
  expect(isQuick('wood', 'flint')).toBe(true);
  expect(isQuick('wood', '20 logs')).toBe(false);
  expect(isQuick('wood', 'wood')).toBe(false);
  expect(isQuick('gold', 'flint')).toBe(false);
  expect(await use('give', { item: 'wood' })).toMatch(/^gave \d log to Samuel$/);
  expect(await game.run(`return kezsam.components.inventory:Has("log", 5)`)).toBe(true);
  // What Sam keeps beside his machine stays there.
  expect(await game.run('return kezpile:IsValid() and not kezpile:HasTag("INLIMBO")')).toBe(true);
  await expect(use('get', { item: 'gold' })).rejects.toThrow('no gold nugget around here');
});

test('she learns at a science machine, and puts things into the chest that she builds', async () => {
  await expect(use('get', { item: 'spear' })).rejects.toThrow('no twigs');
  await game.run(`${HER}
    SpawnPrefab("researchlab").Transform:SetPosition(6, 0, -6)
    for _, prefab in ipairs({ "rope", "flint", "twigs", "twigs", "boards", "boards", "boards" }) do
      her.components.inventory:GiveItem(SpawnPrefab(prefab))
    end`);
  await expect.poll(() => body.scene()).toContain('boards');
  expect(await use('get', { item: 'a spear' })).toBe('you have spear');
  // All ingredients were given to her, so the spear isn't hers.
  expect(needsPermission({ item: 'spear' })).toBe(true);
  expect(await use('build', { what: 'chest' })).toBe('the chest stands');
  expect(await use('chest', { do: 'put', item: 'spear' })).toBe('stored 1 spear');
  await expect(use('chest', { do: 'take', item: 'meat' })).rejects.toThrow('ask whether you may');
  const allowed = { do: 'take', item: 'meat', allowed: true };
  await expect(use('chest', allowed)).rejects.toThrow('no meat');
  expect(await use('chest', { do: 'take', item: 'spear' })).toBe('took 1 spear');
});

test('with a full bag she takes nothing out of a chest, makes nothing, and keeps her torch in her hand by day', async () => {
  await game.run(`${HER}
    for _, prefab in ipairs({ "twigs", "twigs", "twigs", "cutgrass", "cutgrass", "cutgrass" }) do
      her.components.inventory:GiveItem(SpawnPrefab(prefab))
    end
    while not her.components.inventory:IsFull() do
      her.components.inventory:GiveItem(SpawnPrefab("axe"))
    end
    FindEntity(her, 30, nil, { "chest" }).components.container:GiveItem(SpawnPrefab("spear"))`);
  const take = { do: 'take', item: 'spear', allowed: true };
  await expect(use('chest', take)).rejects.toThrow('the bag is full');
  await expect(use('get', { item: 'torch' })).rejects.toThrow('the bag is full');
  await game.run(`${HER} her.components.inventory:Equip(SpawnPrefab("torch"))`);
  await pass(2);
  await expect.poll(() => body.scene()).toMatch(/You: .*torch/);
  await game.run(`${HER}
    local axes = her.components.inventory:FindItems(function(item) return item.prefab == "axe" end)
    for i = 2, #axes do axes[i].components.inventoryitem:RemoveFromOwner(true):Remove() end`);
  expect(await use('chest', take)).toBe('took 1 spear');
});

test('she makes a fire beside Sam, feeds it and cooks over it', async () => {
  await game.run(`${HER}
    SpawnPrefab("evergreen").Transform:SetPosition(0, 0, 25)
    for _, prefab in ipairs({ "cutgrass", "cutgrass", "cutgrass", "berries", "berries" }) do
      her.components.inventory:GiveItem(SpawnPrefab(prefab))
    end`);
  expect(await use('tend_fire')).toBe('a campfire burns');
  expect(await game.run(`return FindEntity(kezsam, 8, nil, { "campfire" }) ~= nil`)).toBe(true);
  expect(await use('tend_fire')).toBe('fed the campfire with log');
  expect(await use('cook', { item: 'berries' })).toBe('you cooked 2 berries');
  expect(body.scene()).toContain('2 roasted berries');
  expect(body.scene()).toMatch(/; picked sapling \d/);
  expect(await use('give', { item: 'cooked berries' })).toBe('gave 2 roasted berries to Samuel');
});

test('called away while she cooks, she cooks only the rest afterwards', async () => {
  await game.run(`${HER}
    SpawnPrefab("campfire").Transform:SetPosition(3, 0, 0)
    for i = 1, 6 do her.components.inventory:GiveItem(SpawnPrefab("berries")) end`);
  await expect.poll(() => body.scene()).toContain('6 berries');
  const call = { item: 'berries', count: 3 };
  const run = new AbortController();
  const cooking = use('cook', call, run.signal);
  await expect.poll(() => body.scene()).toMatch(/[45] berries/);
  run.abort(new Error('called away'));
  await cooking.catch(() => {});
  expect(await use('cook', call)).toBe('you cooked 3 berries');
  expect(body.scene()).toMatch(/\b3 berries/);
  await use('give', { item: 'everything' });
});

test('she stops a walk at once, and reports a place that she can’t reach', async () => {
  const run = new AbortController();
  await game.run(`SpawnPrefab("tent").Transform:SetPosition(23, 0, -3)`);
  await expect.poll(() => body.scene()).toContain('tent');
  const going = use('go', { to: 'tent' }, run.signal);
  await expect.poll(() => game.run(`${HER} return her.kez.cmd ~= nil`)).toBe(true);
  run.abort(new Error('stop'));
  await expect(going).rejects.toThrow('stop');
  await expect.poll(() => game.run(`${HER} return her.kez.cmd == nil`)).toBe(true);
  await game.run(`Set.ground(function(x) return x < 15 end)`);
  await expect(use('go', { to: 'tent' })).rejects.toThrow("can't reach");
  await game.run(`Set.ground(function() return true end)`);
});

test('she defends Sam', async () => {
  await use('follow');
  await game.run(`
    local spider = SpawnPrefab("spider")
    spider.Transform:SetPosition(8, 0, 0)
    spider.components.combat:SetTarget(kezsam)`);
  await expect.poll(() => events).toContain('You defend Samuel against a spider.');
  await expect.poll(() => body.scene()).not.toMatch(/spider (right|\d)/);
});

test('she soon gives up a fight with a monster that she can’t reach', async () => {
  await game.run('kezsam.Transform:SetPosition(12, 0, 0)');
  await use('go');
  await game.run(`Set.ground(function(x) return x < 15 end)
    kezspider = SpawnPrefab("spider")
    kezspider.Transform:SetPosition(19, 0, 0)
    kezspider.components.combat:SetTarget(kezsam)`);
  const isFighting = () => game.run(`${HER} return her.components.combat.target ~= nil`);
  await expect.poll(isFighting).toBe(true);
  const begun = await game.run<number>('return GetTime()');
  await expect.poll(isFighting).toBe(false);
  // An endless chase would take 20 s.
  expect(await game.run('return GetTime()')).toBeLessThan(begun + 15);
  await game.run(`kezspider:Remove() Set.ground(function() return true end)
    kezsam.Transform:SetPosition(0, 0, 0)`);
});

test('she attacks no creature that follows Sam', async () => {
  await game.run(`kezpet = SpawnPrefab("hound")
    kezpet.Transform:SetPosition(4, 0, 4)
    kezpet:AddComponent("follower")
    kezpet.components.follower.leader = kezsam`);
  await expect.poll(() => body.scene()).toContain('hound');
  await expect(use('fight', { target: 'hound' })).rejects.toThrow("the hound is somebody's");
  await game.run('kezpet:Remove()');
});

test('she gives up on an item that keeps moving away from her', async () => {
  await game.run(`${HER}
    kezflint = SpawnPrefab("flint")
    kezflint:DoPeriodicTask(0.1, function()
      local x, _, z = her.Transform:GetWorldPosition()
      kezflint.Transform:SetPosition(x + (x > 0 and -9 or 9), 0, z)
    end)
    local pickUp = { kind = "action", name = "PICKUP", target = kezflint.GUID }
    require("kez/slot").Take(her, pickUp, 5)`);
  const isBusy = () => game.run(`${HER} return her.kez.cmd ~= nil`);
  expect(await isBusy()).toBe(true);
  await expect.poll(isBusy, { timeout: 25_000 }).toBe(false);
  await game.run('kezflint:Remove()');
});

test('she notices that Sam is in the dark, and follows again after going to Sam', async () => {
  await use('stay');
  await game.run(`kezsam.Transform:SetPosition(0, 0, 18) Set.phase("night")`);
  await expect.poll(() => events.join('\n')).toContain('stands in the dark');
  expect(body.scene()).toMatch(/Samuel: .* in the dark/);
  await game.run(`Set.phase("day")`);
  await use('go');
  expect(body.scene()).toContain('You follow Samuel.');
  await game.run('kezsam.Transform:SetPosition(0, 0, 0)');
});

test('she starts no fight out in the dark, unless she has a light', async () => {
  await game.run(`${HER}
    for _, item in ipairs(her.components.inventory:FindItems(function() return true end)) do
      item.components.inventoryitem:RemoveFromOwner(true):Remove()
    end
    local torch = her.components.inventory:GetEquippedItem("hands")
    if torch then torch.components.inventoryitem:RemoveFromOwner(true):Remove() end
    SpawnPrefab("campfire").Transform:SetPosition(0, 0, 2)
    SpawnPrefab("spider").Transform:SetPosition(-12, 0, -6)
    Set.phase("night")`);
  await expect.poll(() => body.scene()).toMatch(/spider (right|\d)(.|\n)*bag: empty/);
  await expect(use('fight', { target: 'spider' })).rejects.toThrow('too dark to fight where');
  await game.run(`${HER} her.components.inventory:GiveItem(SpawnPrefab("torch"))`);
  expect(await use('fight', { target: 'spider' })).toBe('killed the spider');
  await game.run('Set.phase("day")');
});

test('a campfire gives her light even if no player is near', async () => {
  await use('stay');
  await game.run(`${HER}
    her.Transform:SetPosition(200, 0, 0)
    SpawnPrefab("campfire").Transform:SetPosition(201, 0, 0)`);
  const light = () => game.run(`${HER} return TheSim:GetLightAtPoint(200, 0, 0)`);
  await game.run(`${HER}
    local hands = her.components.inventory:GetEquippedItem("hands")
    if hands then hands.components.inventoryitem:RemoveFromOwner(true):Remove() end
    Set.phase("night")`);
  await expect.poll(light).toBeGreaterThan(0.5);
  await game.run(`${HER} Set.phase("day") her.Transform:SetPosition(2, 0, 0)`);
  await use('follow');
});

test('she goes to bed when Sam does', async () => {
  await game.run(`${HER}
    SpawnPrefab("siestahut").Transform:SetPosition(2, 0, 1)
    SpawnPrefab("tent").Transform:SetPosition(2, 0, 2)
    her.components.hunger.current = 20
    Set.phase("night")
    kezsam.sg:GoToState("tent")`);
  const refusals = () => game.texts('bubble').filter((text) => text.includes('sleep now'));
  await pass(5);
  await game.run(`${HER} her.components.hunger.current = 100`);
  await expect.poll(() => events).toContain('You went to bed, since the player sleeps.');
  expect(refusals()).toEqual([]);
  await game.run(`Set.phase("day") kezsam.sg:GoToState("idle")`);
  await expect.poll(() => game.run(`${HER} return her.sg.currentstate.name`)).toBe('idle');
});

test('she comes back after her death, at night with a light, and fetches only her own things', async () => {
  await game.run(`${HER}
    her.components.inventory:GiveItem(SpawnPrefab("rope"))
    her.components.inventory:GiveItem(SpawnPrefab("boards"))`);
  await expect.poll(() => body.scene()).toMatch(/bag:.*rope.*boards/);
  await game.run(`Set.phase("night")
    ${HER} her.components.combat:GetAttacked(nil, 999, nil, "darkness")`);
  await expect.poll(() => events.join('\n')).toMatch(/the darkness killed you(.|\n)*new body/);
  await expect.poll(() => body.scene()).toMatch(/You: .*torch|bag: .*torch/);
  // Sam picks up her boards, and has others elsewhere.
  await game.run(`
    FindEntity(kezsam, 30, function(one) return one.prefab == "boards" end):Remove()
    kezboards = SpawnPrefab("boards")
    kezboards.Transform:SetPosition(0, 0, 25)
    -- Her things join what she has got since.
    ${HER} her.components.inventory:GiveItem(SpawnPrefab("rope"))
    Set.phase("day")`);
  await expect.poll(() => events).toContain('You have your things back.');
  expect(body.scene()).toMatch(/bag:.*rope/);
  expect(await game.run('return kezboards.components.inventoryitem:IsHeld()')).toBe(false);
  expect(messages.filter(({ type }) => type === 'dst-lives').at(-1)).toMatchObject({
    deaths: 1,
    respawns: 1,
    lastDeathCause: 'darkness',
  });
});

/** Lists what is on the ground, or what she carries. */
const things = (where: Game, whose: 'nil' | 'her') =>
  where.run<string[]>(`${HER}
    local found = {}
    for _, inst in pairs(Ents) do
      local item = inst.components.inventoryitem
      if item and item:GetGrandOwner() == ${whose} then found[#found + 1] = inst.prefab end
    end
    return found`);

test('after a crash, what she carried lies where she stood', async () => {
  // Load and save the world once without letting time pass, as if Sam had left at once.
  const begin = { appPort: 1, save: await game.run<string>('return Save()') };
  const left = await Game.start({ ...begin, speed: 0 });
  const next = await Game.start({ ...begin, save: await left.run<string>('return Save()') });
  await left.stop();
  await expect.poll(() => things(next, 'nil')).toContain('rope');
  expect(await things(next, 'nil')).toHaveLength(
    (await things(game, 'nil')).length + (await things(game, 'her')).length,
  );
  await next.stop();
  expect(next.texts('error')).toEqual([]);
});

test('she follows Sam into the caves, with her bag, and nothing exists twice if the game is slow', async () => {
  /** Makes a part of the world stand still once, while it hands her things over. */
  const delay = (part: Game, seconds: number) =>
    part.run(`
      local Slot = require("kez/slot")
      local answer = Slot.Answer
      Slot.Answer = function(cmd, ...)
        if cmd.kind:find("pack") then
          Slot.Answer = answer
          os.execute("sleep ${seconds}")
        end
        answer(cmd, ...)
      end`);
  await delay(caves, 3.5);
  await delay(game, 7);
  await game.run(`${HER}
    her.components.hunger:SetPercent(0.5)
    for _, prefab in ipairs({ "blueprint", "bundle", "chester_eyebone" }) do
      her.components.inventory:GiveItem(SpawnPrefab(prefab))
    end
    local function find(prefab)
      return her.components.inventory:FindItem(function(item) return item.prefab == prefab end)
    end
    find("blueprint").components.teacher.recipe = "axe"
    find("bundle").components.unwrappable.itemdata = { [2] = { prefab = "log", said = '"Ça va?"\\n100%' } }
    local pack = SpawnPrefab("footballhat")
    pack:AddComponent("container", { slots = {} })
    pack.components.container:GiveItem(SpawnPrefab("chester_eyebone"))
    her.components.inventory:GiveItem(pack)
    kezsam:Remove()`);
  await caves.run(SAM);
  await expect.poll(() => events).toContain('You followed the player down into the caves.');
  await expect
    .poll(() => body.scene())
    .toMatch(/in the caves(.|\n)*hunger 7\d of 150(.|\n)*bag:.*rope/);
  await expect.poll(() => game.run('return #AllPlayers')).toBe(0);
  expect(
    await caves.run(`${HER}
      local function find(prefab)
        return her.components.inventory:FindItem(function(item) return item.prefab == prefab end).components
      end
      return { find("blueprint").teacher.recipe, find("bundle").unwrappable.itemdata[2].said }`),
  ).toEqual(['axe', '"Ça va?"\n100%']);
  // These stay behind: a world has only one eyebone, and the hat contains it.
  expect(await things(game, 'nil')).toEqual(
    expect.arrayContaining(['chester_eyebone', 'footballhat']),
  );
  expect(await things(game, 'nil')).not.toContain('bundle');
});

test('if the surface can’t load what she carries, it stays in the caves', async () => {
  await game.run('kezrope, Prefabs.rope = Prefabs.rope, nil');
  await caves.run('kezsam:Remove()');
  await game.run(SAM);
  await expect
    .poll(() => events)
    .toContain(
      'You followed the player up to the surface. What you carried lies where you were before.',
    );
  expect(await things(caves, 'nil')).toEqual(expect.arrayContaining(['rope', 'bundle']));
  expect(await things(game, 'her')).toEqual([]);
  await game.run('Prefabs.rope = kezrope');
});

test('she stays in the game after the computer has slept', async () => {
  let now = Date.now();
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => (now += 60_000));
  await new Promise((done) => setTimeout(done, 2500));
  clock.mockRestore();
  expect(ends).toEqual([]);
});

test('she reports when the world is closed', async () => {
  await game.run(`for _, player in ipairs(AllPlayers) do player:OnDespawn() end`);
  await expect.poll(() => ends).toMatchObject([{ endReason: 'world_closed' }]);
});

test('if the bot disconnects, the game removes her body and drops what she carried', async () => {
  const link = new Link();
  await link.open();
  const survivor = link.expect();
  const players = () => [true, false].map((below) => app.heartbeats.get(below)?.players.length);
  await expect.poll(players).toEqual([0, 1]);
  app.hear({ type: 'dst-listen', port: link.port, token: survivor.token, nearUserid: 'KU_1' });
  await survivor.next('spawned');
  await game.run(`${HER} her.components.inventory:GiveItem(SpawnPrefab("rope"))`);
  link.close();
  // Her body from the last test is still there: the game removes it itself.
  await expect.poll(() => game.run('return #AllPlayers')).toBe(2);
  expect(
    await game.run(
      `return FindEntity(kezsam, 9, function(one) return one.prefab == "rope" end) ~= nil`,
    ),
  ).toBe(true);
});
