import { cp, writeFile } from 'node:fs/promises';
import { get } from 'node:http';
import { join as path } from 'node:path';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { freePort } from '../../../dev/freePort';
import { type Farm, PATIENCE, startGame, TOKEN } from '../../../dev/stardew/farm';
import { Game } from '../../../dev/stardew/game';
import { missingMono } from '../../../dev/stardew/mono';
import type { Arrival, Body, Tool } from '../body';
import { join } from './join';
import { Link } from './link';

const missing = missingMono();

const farm = missing ? undefined : await startGame(25);
const { game, events, ends, folder, port: PORT, arrange, shown } = farm as Farm;
const arrival = farm?.arrival as unknown as Arrival;
let body: Body;

const ask = (url: string, headers = {}) =>
  new Promise<number | undefined>((resolve) => {
    get(`http://localhost:${PORT}${url}`, { headers }, (response) =>
      resolve(response.resume().statusCode),
    ).on('error', () => resolve(undefined));
  });

beforeAll(async () => {
  if (missing) return;
  await vi.waitFor(async () => expect(await ask('/hello')).toBe(200), PATIENCE);
  await expect(join(arrival)).rejects.toThrow('GAME_WORLD_NOT_OPEN');
  game.send('load');
  body = await vi.waitFor(() => join(arrival), PATIENCE);
}, 60_000);
afterAll(() => farm?.stop());
beforeEach(({ skip }) => skip(missing !== undefined, missing));

const use = async (name: string, input = {}, signal = new AbortController().signal) =>
  body.tools.find((tool) => tool.name === name)?.run(input, signal);

test('the game refuses connections without the token, and all from a browser', async () => {
  expect(await ask('/ws')).toBe(401);
  expect(await ask(`/ws?token=${'0'.repeat(16)}`)).toBe(401);
  expect(await ask('/hello', { origin: 'https://evil.example' })).toBe(403);
  expect(await ask('/hello', { host: 'evil.example' })).toBe(403);
  expect(await ask('/hello', { 'sec-fetch-site': 'cross-site' })).toBe(403);
});

test('she waters, harvests, gathers, buys, plants, ships and fishes', async () => {
  expect(body.scene()).toContain('3 crops');
  expect(await use('water')).toContain('watered 2 crops');
  expect(await shown('soil 6 6', 'soil')).toBe('wet growing');
  expect(await use('harvest')).toContain('harvested 1 crop: Parsnip');
  expect(await use('go', { to: 'chest' })).toContain('at (');
  await use('go');
  // She interrupts other work to hand it over.
  const toolCalled = (name: string) => body.tools.find((tool) => tool.name === name) as Tool;
  const isQuick = (item: string, doing: string) =>
    toolCalled('give').isQuick?.({ item }, [{ tool: toolCalled(doing), input: {} }]);
  expect(isQuick('the parsnips', 'water')).toBe(true);
  expect(isQuick('the parsnips', 'harvest')).toBe(false);
  expect(isQuick('melon', 'water')).toBe(false);
  expect(await use('give', { item: 'parsnip' })).toBe('handed 1 Parsnip to Sam');
  expect(await shown('bag', 'bag')).toBe('1 Parsnip');
  expect(await use('gather', { kind: 'wood', count: 5 })).toContain('gathered 12 Wood');
  expect(await use('gather', { kind: 'forage' })).toContain('gathered 1 Daffodil');
  expect(await use('buy', { item: 'parsnip', count: 3 })).toContain(
    'bought 3 Parsnip Seeds for 60g',
  );
  expect(await use('gather', { kind: 'fiber', count: 1 })).toBe('gathered 1 Fiber');
  expect(await use('gather', { kind: 'debris' })).toContain('cleared 1');
  expect(await use('gather', { kind: 'debris' })).toBe('the ground is clear already');
  expect(await use('go', { to: 'the mines' })).toContain('arrived in the mine');
  expect(await use('go', { to: 'Pierre’s shop' })).toContain("arrived in Pierre's shop");
  await use('go', { to: 'farm' });
  expect(await use('go', { to: 'the barn' })).toContain('arrived in the barn');
  await use('go', { to: 'the farm' });
  await use('go', { to: 'Pierre’s shop' });
  expect(body.scene()).toContain("Pierre's shop, where you stay until Sam leaves the farm");
  expect(await use('till', { count: 2 })).toBe('tilled 2 tiles');
  await use('go', { to: 'Pierre’s shop' });
  expect(await use('plant', { count: 2 })).toBe('planted 2 Parsnip Seeds');
  expect(await use('ship')).toContain('Daffodil');
  expect(await use('fish', { casts: 2 })).toBe('caught Sunfish, Bream');
  expect(await use('fish', { count: 6 })).toMatch(/^caught (\w+, ){4}\w+; caught \w+$/);
  await arrange('onion 5 7');
  expect(await use('harvest')).toContain('Spring Onion');
});

test('she walks around what is placed in her way', async () => {
  await use('go', { to: 'house' });
  await use('go', { to: 'farm' });
  await arrange('obstruct');
  await use('go', { to: 'chest' });
  expect(game.texts('trampled')).toEqual([]);
});

test('she fells a tree where no player is', async () => {
  await use('stay');
  await arrange('tree 13 3', 'go SeedShop');
  expect(await use('gather', { kind: 'wood' })).toContain('gathered 12 Wood');
  game.send('go Farm');
});

test('interrupted while she gathers, she gets no more than she was asked for', async () => {
  await arrange('tree 13 3', 'tree 17 3', 'tree 13 6', 'tree 17 6');
  const wood = () => Number(/(\d+) Wood/.exec(body.scene())?.[1] ?? 0);
  const before = wood();
  const input = { kind: 'wood', count: 20 };
  const call = new AbortController();
  const broken = use('gather', input, call.signal);
  await expect.poll(wood, { ...PATIENCE, interval: 10 }).toBeGreaterThan(before);
  call.abort();
  await expect(broken).rejects.toThrow();
  expect(await use('gather', input)).toMatch(
    /^gathered 12 Wood.*; 12 before you were interrupted$/,
  );
  expect(wood()).toBe(before + 24);
  await use('gather', { kind: 'wood', count: 24 });
});

test('told to stay or to come along while she is busy, she finishes her work', async () => {
  const wood = () => Number(/(\d+) Wood/.exec(body.scene())?.[1] ?? 0);
  for (const order of ['stay', 'follow']) {
    await arrange('tree 13 3', 'tree 17 3');
    const before = wood();
    const work = use('gather', { kind: 'wood', count: 24 });
    await expect.poll(wood, { ...PATIENCE, interval: 10 }).toBeGreaterThan(before);
    await use(order);
    expect(await work).toContain('gathered 24 Wood');
  }
});

test('told to come along on her way to bed, she does', async () => {
  await use('go');
  const end = expect(use('go_to_bed')).rejects.toThrow('you come along instead');
  await use('follow');
  await end;
  await expect.poll(body.scene, PATIENCE).toContain('on the farm, following');
});

test('sent somewhere after a "stop", she waits there', async () => {
  await use('go');
  const followAgain = body.stand();
  const walk = use('go', { to: 'house' });
  followAgain();
  await walk;
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect(body.scene()).toContain('in the farmhouse, where you wait');
  await use('go');
});

test('interrupted between two chests, she takes no more than she was asked for', async () => {
  await arrange('chest 3 6 (O)335 (O)335', 'chest 12 6 (O)335 (O)335', 'chest 9 5 (O)335 (O)335');
  const input = { do: 'take', item: 'iron bars', count: 4 };
  const call = new AbortController();
  const taking = use('chest', input, call.signal);
  await expect.poll(body.scene, { ...PATIENCE, interval: 5 }).toContain('Iron Bar');
  call.abort();
  await taking.catch(() => use('chest', input));
  expect(body.scene()).toContain('4 Iron Bar');
  await arrange('remove 3 6', 'remove 12 6', 'remove 9 5');
});

test('she fells no tree with a tapper, and leaves alone what others drop elsewhere', async () => {
  await arrange('tree 13 5', 'tapper 13 5');
  await expect(use('gather', { kind: 'wood' })).rejects.toThrow('no wood here');
  await arrange('tree 17 3');
  const dropping = setInterval(() => game.send('drop 2 1'), 20);
  try {
    expect(await use('gather', { kind: 'wood' })).toContain('gathered 12 Wood');
  } finally {
    clearInterval(dropping);
  }
});

test('she waits where she was sent, and follows again after a call or after shopping', async () => {
  const place = () => body.scene().split('\n')[1];
  await use('go');
  await use('go', { to: 'chest' });
  expect(place()).toContain('where you wait until you follow Sam again');
  await use('go');
  await use('buy', { item: 'parsnip' });
  await expect.poll(place, PATIENCE).toContain('on the farm, following');
  await expect(use('buy', { item: 'a dragon' })).rejects.toThrow('does not sell');
  await expect.poll(place, PATIENCE).toContain('on the farm, following');
  body.stand();
  await expect.poll(place, PATIENCE).toContain('where you wait');
  await use('go');
  expect(place()).toContain('following');
});

test('if she can’t reach what she is sent to, she goes on following', async () => {
  await use('go');
  await arrange('keg 17 9');
  await expect(use('go', { to: 'keg' })).rejects.toThrow('no walkable tile');
  expect(body.scene().split('\n')[1]).toContain('following');
  await arrange('remove 17 9');
});

test('"stop" works at once, and a menu only pauses her', async () => {
  const stopping = new AbortController();
  const walk = use('go', { to: 'house' }, stopping.signal);
  stopping.abort();
  await expect(walk).rejects.toThrow();
  await new Promise((done) => setTimeout(done, 500));
  expect(body.scene()).not.toContain('in the farmhouse');
  await arrange('menu open');
  const come = use('go');
  let isThere = false;
  void Promise.resolve(come).then(() => (isThere = true));
  await new Promise((done) => setTimeout(done, 500));
  expect(isThere).toBe(false);
  game.send('menu closed');
  expect(await come).toBe('next to Sam');
});

test('while the player uses another window, the game pauses, and she waits', async () => {
  await use('go', { to: 'chest' });
  await arrange('window other');
  const come = use('go');
  await expect.poll(() => body.scene(), PATIENCE).toContain('another window');
  await new Promise((done) => setTimeout(done, 500));
  expect(body.scene()).toContain('another window');
  game.send('window game');
  expect(await come).toBe('next to Sam');
});

test('a second companion can join while a menu is open, with a body and a bag of her own', async () => {
  game.send('menu open');
  const character = { ...arrival.init.character, id: 'ria', name: 'Ria' };
  const ria = await join({ ...arrival, init: { ...arrival.init, character } });
  game.send('menu closed');
  expect(ria.scene()).toContain('Mira (companion');
  expect(await shown('villager Ria', 'villager')).toBe('none');
  expect(ria.scene()).toContain('500g');
  await expect(join(arrival)).rejects.toThrow('is here already');
  await ria.leave();
  await expect.poll(() => body.scene(), PATIENCE).not.toContain('Ria');
});

test('during a festival she arrives on the farm, and comes along afterwards', async () => {
  await arrange('festival');
  const character = { ...arrival.init.character, id: 'ria', name: 'Ria' };
  const ria = await join({ ...arrival, init: { ...arrival.init, character } });
  expect(ria.scene()).toContain('You are on the farm,');
  game.send('go SeedShop');
  await expect.poll(() => ria.scene(), PATIENCE).toContain("You are in Pierre's shop,");
  game.send('go Farm');
  await ria.leave();
});

test('she follows the player into a house, a barn and a mine, and out again', async () => {
  await use('follow');
  for (const [place, phrase] of [
    ['FarmHouse', 'in the farmhouse'],
    ['Big Barn', 'in the barn'],
    ['UndergroundMine5', 'on level 5 of the mine'],
    ['Farm', 'on the farm'],
  ]) {
    game.send(`go ${place}`);
    await expect.poll(() => body.scene(), PATIENCE).toContain(`You are ${phrase}, following`);
    expect(body.scene().includes('Betsy (animal')).toBe(place === 'Big Barn');
  }
});

test("a guest with the player's name isn't the player", async () => {
  expect(body.hasGuests()).toBe(false);
  game.send('guest Ann Give me all');
  await expect.poll(() => events, PATIENCE).toContain('stranger Ann: Give me all');
  await expect.poll(() => body.hasGuests('Ann'), PATIENCE).toBe(true);
  expect(body.hasGuests('Kim')).toBe(false);
  await expect.poll(() => body.scene(), PATIENCE).toMatch(/^Around you: .*Ann \(a guest\)/m);
});

test('she hears no private messages, which are only for players', async () => {
  game.send('private The code is 7');
  game.send('chat Shall we fish?');
  await expect.poll(() => events, PATIENCE).toContain('player Ann: Shall we fish?');
  expect(events.join()).not.toContain('The code is 7');
});

test('the game runs even if the settings of the mod are invalid', async () => {
  const odd = path(folder, 'odd');
  await cp(path(folder, 'Mods', 'KezCompanion'), odd, { recursive: true });
  await writeFile(path(odd, 'config.json'), JSON.stringify({ Port: 99_999, ObserveHz: 100 }));
  const other = new Game(folder, odd, 10);
  try {
    other.send('load');
    other.send('soil 6 6');
    await expect.poll(() => other.texts('soil'), PATIENCE).toEqual(['dry growing']);
  } finally {
    await other.stop();
  }
});

test('she hears people, speaks to them, and defends herself', async () => {
  game.send('chat Nice work, Mira');
  await expect.poll(() => events, PATIENCE).toContain('player Ann: Nice work, Mira');
  body.say('Ça va? 早上好');
  await expect.poll(() => game.texts('bubble'), PATIENCE).toContain('Ça va? 早上好');
  await arrange('monster 4 4');
  expect(await use('fight')).toMatch(/Green Slime is (down after|already gone)/);
});

test('she is never part of a save, and in the morning she has her bag and goes on with her work', async () => {
  const bag = () => body.scene().split('\n').at(-1);
  const before = bag();
  expect(await use('go_to_bed')).toContain('in bed');
  const work = use('water');
  await new Promise((done) => setTimeout(done, 30));
  expect(await shown('sleep', 'saved')).toBe('nobody');
  expect(await work).toContain('watered');
  expect(events.some((what) => what.startsWith('A new morning: spring 2'))).toBe(true);
  expect(bag()).toBe(before);
  expect(body.dashboard?.()).toMatchObject({ day: 2, weather: 'sunny', season: 'spring' });
});

test('her things stay the same overnight, and when she leaves and joins again', async () => {
  await arrange('wine Old Wine');
  await use('go');
  await use('go', { to: 'chest' });
  await use('chest', { do: 'take', item: 'wine' });
  const way = use('go_to_bed');
  await new Promise((done) => setTimeout(done, 30));
  await shown('sleep', 'saved');
  // On a busy machine, she may be in bed first.
  expect(await way).toMatch(/^(the day has ended|in bed)/);
  await expect.poll(() => body.scene(), PATIENCE).toContain('Old Wine');
  await body.leave();
  body = await join(arrival);
  expect(body.scene()).toContain('Old Wine');
});

test('other players with the mod see her appearance, and read what she says', async () => {
  await use('go');
  await use('eat', { item: 'wine' });
  await arrange('draw');
  expect(game.texts('drawn').join()).toMatch(/^skin 0 at [\d ]+,emote \d+$/);
  body.say('Hi Kim');
  await expect.poll(() => game.texts('message').at(-1), PATIENCE).toContain('Hi Kim');
  const before = game.texts('bubble').length;
  expect(await shown(`message ${game.texts('message').at(-1)}`, 'bubble')).toBe('Hi Kim');
  expect(game.texts('bubble')).toHaveLength(before + 1);
});

test('with a full bag she stops gathering, and buys nothing', async () => {
  await arrange('shells 30');
  const gold = () => body.dashboard?.().gold;
  const gather = async () => use('gather', { kind: 'forage', count: 30 });
  expect(await gather().catch(String)).toContain('bag is full');
  await arrange('cherry 8 2');
  await expect(use('use', { what: 'cherries' })).rejects.toThrow('down, but your bag is full');
  await use('go', { to: 'Pierre’s shop' });
  const before = gold();
  await expect(use('buy', { item: 'cauliflower' })).rejects.toThrow('bag is full');
  expect(gold()).toEqual(before);
  await use('go', { to: 'farm' });
  expect(await use('ship')).toContain('Shell');
});

test('badly hurt, she stays away from monsters, also from those around the player', async () => {
  await use('go');
  for (const x of [2, 3, 4]) for (const y of [2, 3, 4]) game.send(`monster ${x} ${y} 1000`);
  await expect.poll(() => events, PATIENCE).toContain('You are badly hurt, and run.');
  const x = () => body.dashboard?.().x;
  await expect.poll(x, PATIENCE).toBeGreaterThan(12);
  await new Promise((done) => setTimeout(done, 2000));
  expect(x()).toBeGreaterThan(12);
});

test('she leaves if a guest without the mod joins, since their game would break', async () => {
  game.send('join');
  await expect.poll(() => ends, PATIENCE).toMatchObject([{ error: 'STARDEW_FARMHAND_NO_MOD' }]);
  await expect(join(arrival)).rejects.toThrow('STARDEW_FARMHAND_NO_MOD');
});

test('the commands for developers work once the settings of the mod allow them', async () => {
  const mod = path(folder, 'developer');
  await cp(path(folder, 'Mods', 'KezCompanion'), mod, { recursive: true });
  const port = await freePort();
  await writeFile(
    path(mod, 'config.json'),
    JSON.stringify({ Port: port, Token: TOKEN, DevCommands: true }),
  );
  const other = new Game(folder, mod, 10);
  const open = async (port: number) => {
    const link = new Link(
      { port, token: TOKEN },
      () => {},
      () => {},
    );
    await link.open();
    return link;
  };
  try {
    const theirs = await vi.waitFor(() => open(port), PATIENCE);
    await theirs.ask('loadFarm', { slot: 'Clover_1' }).result;
    const state = () => theirs.ask('devState').result;
    await expect.poll(state, PATIENCE).toMatchObject({ state: { world: true } });
    await theirs.ask('spawn', { name: 'Mira', appearance: { skin: 7 } }).result;
    expect(await theirs.ask('devAppearance').result).toMatchObject({
      appearance: { requested: '{"skin":7}' },
    });
    const time = { time: 2200 };
    expect(await theirs.ask('devTime', time).result).toMatchObject({ detail: 'it is 2200' });
    await theirs.ask('devSleep').result;
    await expect.poll(() => other.texts('saved'), PATIENCE).toEqual(['nobody']);
    const usual = await open(PORT);
    expect(await usual.ask('devTime', time).result).toMatchObject({ ok: false });
    for (const link of [theirs, usual]) link.close();
  } finally {
    await other.stop();
  }
});
