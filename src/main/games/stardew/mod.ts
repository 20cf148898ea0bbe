import { randomBytes } from 'node:crypto';
import { cp, readdir, readFile, realpath, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { parseObjectText, textOf } from '#shared/json';
import { pathExists } from '../machine';
import { packModIsNewer } from '../modVersions';
import { replaceFolder } from '../replaceFolder';

// Our mod in the player's game, which serves the bots of companions.

const FOLDER = 'KezCompanion';
const UNIQUE_ID = 'kez.kezcompanion';
const CONFIG = 'config.json';
/** How deep below `Mods` players sort their mods into folders. */
const MAX_DEPTH = 4;
const MIN_TOKEN_CHARS = 16;
/** What earlier ones had; everything else in the folder that isn't ours stays. */
const LEGACY_ENTRIES = ['KezCompanion.dll', 'KezCompanion.pdb', 'manifest.json', 'Assets'];

/** In the order in which they are written, in the words of the mod. */
const ConfigSchema = z.object({
  Port: z.int().min(1).max(65_535).default(27_431),
  /** Who shows it may make bodies in the game. */
  Token: z.string().default(''),
  AnnounceInChat: z.boolean().default(true),
  ObserveHz: z.int().min(0).max(10).default(2),
  StartingGold: z.int().min(0).default(500),
  DisconnectGraceSeconds: z.int().min(0).default(10),
  DevCommands: z.boolean().default(false),
  FarmerLook: z.boolean().default(true),
});
type StardewModConfig = z.infer<typeof ConfigSchema>;

// SMAPI allows both in its files. The texts between quotes stay as they are.
const COMMENTS = /("(?:\\.|[^"\\])*")|\/\/.*|\/\*[\s\S]*?\*\//g;
const LAST_COMMAS = /("(?:\\.|[^"\\])*")|,(?=\s*[}\]])/g;

/** Returns the object in one of SMAPI's files, or `undefined` if SMAPI couldn't read it either. */
async function readSmapiFile(path: string): Promise<Record<string, unknown> | undefined> {
  const text = await readFile(path, 'utf8').catch(() => '');
  return parseObjectText(text.replace(COMMENTS, '$1').replace(LAST_COMMAS, '$1'));
}

const readManifest = (folder: string) => readSmapiFile(join(folder, 'manifest.json'));

/** Returns our mod's folder below this one, or `undefined` if there is none. */
async function findMod(folder: string, depth = MAX_DEPTH): Promise<string | undefined> {
  const manifest = await readManifest(folder);
  if (textOf(manifest?.UniqueID).toLowerCase() === UNIQUE_ID) return folder;
  // SMAPI doesn't look for mods within a mod.
  if (manifest || depth === 0) return undefined;
  const entries = await readdir(folder, { withFileTypes: true }).catch(() => []);
  for (const entry of entries) {
    if (entry.isFile() || entry.name.startsWith('.')) continue;
    const found = await findMod(join(folder, entry.name), depth - 1);
    if (found) return found;
  }
  return undefined;
}

/** Returns the folder of our mod: where the player has put it, or else where it will be. */
export async function modDir(gamePath: string): Promise<string> {
  const mods = join(gamePath, 'Mods');
  const usual = join(mods, FOLDER);
  const folder = (await findMod(usual)) ?? (await findMod(mods)) ?? usual;
  // A link stays, and what it leads to is replaced.
  return realpath(folder).catch(() => folder);
}

/** Returns the player's settings by their names in the schema: SMAPI takes them in any case. */
async function readSettings(folder: string): Promise<Record<string, unknown> | undefined> {
  const found = await readSmapiFile(join(folder, CONFIG));
  const names = new Map(Object.keys(ConfigSchema.shape).map((name) => [name.toLowerCase(), name]));
  return (
    found &&
    Object.fromEntries(
      Object.entries(found).map(([name, value]) => [names.get(name.toLowerCase()) ?? name, value]),
    )
  );
}

/** Returns `null` if there is no config, or none that the mod could read. */
export async function readModConfig(gamePath: string): Promise<StardewModConfig | null> {
  return ConfigSchema.safeParse(await readSettings(await modDir(gamePath))).data ?? null;
}

/** Returns the settings with the default in place of each that makes no sense. */
function mended(settings: Record<string, unknown> = {}): StardewModConfig {
  const { error } = ConfigSchema.safeParse(settings);
  const wrong = new Set(error?.issues.map(({ path }) => path[0]));
  return ConfigSchema.parse(
    Object.fromEntries(Object.entries(settings).filter(([name]) => !wrong.has(name))),
  );
}

export async function readManifestVersion(folder: string): Promise<string | null> {
  return textOf((await readManifest(folder))?.Version) || null;
}

const isWhole = async (folder: string) =>
  (await pathExists(join(folder, 'KezCompanion.dll'))) &&
  (await pathExists(join(folder, 'manifest.json')));

export const isModInstalled = async (gamePath: string) => isWhole(await modDir(gamePath));

const modIn = (packRoot: string) => join(packRoot, 'assets', 'stardew-mod', FOLDER);

/** Puts the mod into the game; the player's settings of it stay, and whatever else they keep there. */
export async function placeMod(gamePath: string, packRoot: string): Promise<StardewModConfig> {
  const source = modIn(packRoot);
  if (!(await isWhole(source))) {
    throw new CodedError(
      'GAME_INSTALL_FAILED',
      `the companion mod build is missing at ${source}; \`npm run packs\` makes it`,
    );
  }
  const folder = await modDir(gamePath);
  const old = mended(await readSettings(folder));
  const Token = old.Token.length >= MIN_TOKEN_CHARS ? old.Token : randomBytes(32).toString('hex');
  const config = { ...old, Token };
  try {
    await replaceFolder(folder, async (next) => {
      if (await pathExists(folder)) await cp(folder, next, { recursive: true });
      for (const entry of LEGACY_ENTRIES) {
        await rm(join(next, entry), { recursive: true, force: true });
      }
      await cp(source, next, { recursive: true });
      await writeFile(join(next, CONFIG), `${JSON.stringify(config, null, 2)}\n`);
    });
  } catch (error) {
    const why = `could not copy the mod into ${folder}: ${(error as Error).message}`;
    throw new CodedError('GAME_INSTALL_FAILED', why, { cause: error });
  }
  return config;
}

/** Brings the mod of the pack where the game has an older one. */
export async function upgradeModIfNewer(
  gamePath: string,
  packRoot: string,
): Promise<{ upgraded: boolean; from: string | null; to: string | null }> {
  const folder = await modDir(gamePath);
  const [from, to] = [
    await readManifestVersion(folder),
    await readManifestVersion(modIn(packRoot)),
  ];
  const isThereAtAll = from !== null || (await pathExists(join(folder, 'KezCompanion.dll')));
  if (!isThereAtAll || !packModIsNewer(to, from)) return { upgraded: false, from, to };
  await placeMod(gamePath, packRoot);
  return { upgraded: true, from, to };
}
