import { afterAll, afterEach, beforeAll, expect } from 'vitest';
import type { ToBot } from '#shared/games/botMessages';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import type { Player } from '../../../dev/minecraft/player';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { load } from '../../../dev/minecraft/squid';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { World } from '../../../dev/minecraft/world';
import { needsPermission as isPermissionNeeded } from '../allowed';
import type { Arrival, Body } from '../body';
import { join } from './join';

export let world: World;
export let sam: Player;
export let mira: Body;
/** What Mira has noticed. */
export const news: string[] = [];

/** Mira's handlers for messages from the program, by their type. */
export const hears: Partial<Record<ToBot['type'], (message: object) => void>> = {};

/** Opens a world with Sam and the companion Mira for all tests of a file. */
export function playInWorld(): void {
  beforeAll(async () => {
    world = await World.start({ hasOwnTime: true });
    sam = await world.join('Sam');
    const nothing = () => {};
    const arrival = {
      init: {
        character: { name: 'Mira', metadata: {} },
        joinTarget: { port: world.port, owner: 'Sam' },
        companions: [],
        preferred_name: 'Sam',
      },
      program: {
        mark: nothing,
        send: nothing,
        listen: (all: object) => void Object.assign(hears, all),
      },
      senses: {
        heard: nothing,
        noticed: (what: string) => void news.push(what),
        connected: nothing,
        ended: nothing,
        count: nothing,
      },
      load,
    };
    mira = await join(arrival as unknown as Arrival);
  });
  afterEach(async () => expect(await world.damage()).toEqual([]));
  afterAll(async () => {
    await mira.leave();
    await world.stop();
  });
}

/** Makes Mira use a tool. */
export async function does(
  name: string,
  input: Record<string, unknown>,
  signal: AbortSignal = new AbortController().signal,
) {
  const tool = mira.tools.find((tool) => tool.name === name);
  if (!tool) throw new Error(`she has no tool ${name}`);
  return tool.run(input, signal);
}

/** Whether only the player may ask Mira for this. */
export function needsPermission(name: string, input: Record<string, unknown> = {}) {
  const tool = mira.tools.find((tool) => tool.name === name);
  if (!tool) throw new Error(`she has no tool ${name}`);
  return isPermissionNeeded({ tool, input });
}

/** Gives things to Mira, and waits until she has them. */
export async function entrust(things: Record<string, number>): Promise<void> {
  for (const [name, count] of Object.entries(things)) world.give('Mira', name, count);
  const has = () => mira.scene().split('\n').at(-1) ?? '';
  for (const name of Object.keys(things)) {
    await expect.poll(has).toContain(name.replaceAll('_', ' '));
  }
}
