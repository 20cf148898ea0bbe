import { mkdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { GAME_IDS, GAME_NAMES, type GameId } from '#shared/games/names';
import { dontStarvePack } from './dontstarve/pack';
import { makePack, PACKS_FOLDER, type PackFiles } from './makePack';
import { minecraftPack } from './minecraft/pack';
import { stardewPack } from './stardew/pack';

/** Returns the files of a game's pack, or the reason why this machine can't build it. */
type Builder = () => Promise<PackFiles | string>;

/** Add a line for each game. */
const BUILDERS: Partial<Record<GameId, Builder>> = {
  minecraft: minecraftPack,
  stardew: stardewPack,
  dontstarve: dontStarvePack,
};

const { version } = JSON.parse(
  await readFile(join(import.meta.dirname, '../package.json'), 'utf8'),
);
await rm(PACKS_FOLDER, { recursive: true, force: true });
await mkdir(PACKS_FOLDER, { recursive: true });
const packs = [];
for (const game of GAME_IDS) {
  const built = (await BUILDERS[game]?.()) ?? 'this game has none yet';
  if (typeof built === 'string') {
    console.log(`${GAME_NAMES[game]}: ${built}`);
    continue;
  }
  const { zip, entry } = makePack(game, built, version);
  await writeFile(join(PACKS_FOLDER, entry.file), zip);
  packs.push(entry);
  console.log(`${GAME_NAMES[game]}: ${entry.file}, ${Math.ceil(zip.length / 1024)} KB`);
}
await writeFile(
  join(PACKS_FOLDER, `game-packs-${version}.json`),
  JSON.stringify({ version, packs }, null, 2),
);
