import type { Bot } from 'mineflayer';
import { MAP_GROUND, MC_DASH_MAP_SIZE, type McSnapshot } from '#shared/minecraft/snapshot';
import { isAir, isLeaves, isLog, isNatural } from './land/blocks';
import type { Land } from './land/land';
import type { Self } from './self';

type Ground = (typeof MAP_GROUND)[number];

/** How the map shows a block. The first match counts. */
const LOOKS: readonly [ground: Ground, fits: RegExp | ((name: string) => boolean)][] = [
  ['void', isAir],
  ['water', /^(water|flowing_water|bubble_column|seagrass|tall_seagrass|kelp.*)$/],
  ['lava', /lava|^fire$|magma/],
  ['ore', /_ore$|^ancient_debris$/],
  ['grass', /^(grass_block|podzol|mycelium|moss_block|grass_path|dirt_path|grass)$/],
  ['dirt', /dirt|^mud$|^clay$|farmland/],
  ['sand', /^(red_|suspicious_)?sand(stone)?$|^red_sandstone$|^gravel$/],
  ['snow', /snow|ice$/],
  ['nether', /nether|crimson|warped|soul_|^basalt$|^blackstone$|glowstone|shroomlight/],
  ['end', /^(end_stone|chorus.*|purpur.*)$/],
  ['leaves', isLeaves],
  ['wood', isLog],
  ['stone', /stone|granite|diorite|andesite|deepslate|tuff|calcite|bedrock|obsidian|terracotta/],
  ['plant', (name) => isNatural(name)],
  ['built', /./],
];

/** The map's value for level ground. */
const LEVEL = 8;
const MAX_UP = 7;
const MAX_DOWN = 8;
const FIRST_SLOT = 5;
const OFF_HAND = 45;

const looks = new WeakMap<Bot['registry'], Uint8Array>();

/** Returns the kind of ground for each block state. */
function looksIn({ registry }: Bot): Uint8Array {
  const known = looks.get(registry);
  if (known) return known;
  const states = Object.entries(registry.blocksByStateId);
  const all = new Uint8Array(Math.max(...states.map(([id]) => Number(id))) + 1);
  for (const [id, { name }] of states) {
    const look = LOOKS.find(([, fits]) => (fits instanceof RegExp ? fits.test(name) : fits(name)));
    all[Number(id)] = MAP_GROUND.indexOf(look?.[0] ?? 'misc');
  }
  looks.set(registry, all);
  return all;
}

/** Returns the land around her from above. In a cave, it leaves out the ceiling. */
function mapOf(bot: Bot, land: Land): McSnapshot['map'] {
  const all = looksIn(bot);
  const size = MC_DASH_MAP_SIZE;
  const half = (size - 1) / 2;
  const { x: mx, y: my, z: mz } = bot.entity.position.floored();
  const look = (x: number, y: number, z: number) => all[land.state(x, y, z)] ?? 0;
  let ceiling = 2;
  while (ceiling <= MAX_UP && look(mx, my + ceiling, mz) === 0) ceiling++;
  const cells = Buffer.alloc(size * size);
  for (let row = 0; row < size; row++) {
    for (let column = 0; column < size; column++) {
      const [x, z] = [mx + column - half, mz + row - half];
      let step = ceiling - 1;
      while (step > -MAX_DOWN && look(x, my - 1 + step, z) === 0) step--;
      const height = Math.min(Math.max(step, -MAX_DOWN), MAX_UP) + LEVEL;
      cells[row * size + column] = (height << 4) | look(x, my - 1 + step, z);
    }
  }
  return { size, cells: cells.toString('base64') };
}

export function snapshotOf({
  bot,
  land,
}: Self): Omit<McSnapshot, 'game' | 'ts' | 'activity' | 'actionName'> {
  const { x, y, z } = bot.entity.position;
  const whole = (at: number) => Math.floor(at);
  const items = bot.inventory.slots.flatMap((item, slot) =>
    item && slot >= FIRST_SLOT && slot <= OFF_HAND
      ? [{ name: item.name, count: item.count, slot }]
      : [],
  );
  return {
    dimension: bot.game.dimension,
    pos: { x: whole(x), y: whole(y), z: whole(z) },
    yaw: Math.round(bot.entity.yaw * 100) / 100,
    health: Math.min(Math.max(bot.health ?? 0, 0), 20),
    food: Math.min(Math.max(bot.food ?? 0, 0), 20),
    held: bot.heldItem?.name ?? null,
    items,
    map: mapOf(bot, land),
  };
}
