import { randomBytes } from 'node:crypto';
import { cp, readdir, readFile, realpath, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { parseObjectText, textOf } from '#shared/json';
import { pathExists } from '../machine';
import { packModIsNewer } from '../modVersions';
import { replaceFolder } from '../replaceFolder';

// Our mod in the player's game. It connects the companions' bots to the game.

const FOLDER = 'KezCompanion';
const UNIQUE_ID = 'kez.kezcompanion';
const CONFIG = 'config.json';
/** How deep to search below `Mods`: players sort their mods into folders. */
const MAX_DEPTH = 4;
const MIN_TOKEN_CHARS = 16;
/** Files of older versions. All other files in the folder stay. */
const LEGACY_ENTRIES = ['KezCompanion.dll', 'KezCompanion.pdb', 'manifest.json', 'Assets'];

/** The mod's own names, in the order in which they are written. */
const ConfigSchema = z.object({
  Port: z.int().min(1).max(65_535).default(27_431),
  /** The secret with which a bot may create a body in the game. */
  Token: z.string().default(''),
  AnnounceInChat: z.boolean().default(true),
  ObserveHz: z.int().min(0).max(10).default(2),
  StartingGold: z.int().min(0).default(500),
  DisconnectGraceSeconds: z.int().min(0).default(10),
  DevCommands: z.boolean().default(false),
  FarmerLook: z.boolean().default(true),
});
type StardewModConfig = z.infer<typeof ConfigSchema>;

// SMAPI accepts comments and trailing commas. Texts in quotes stay unchanged.
const COMMENTS = /("(?:\\.|[^"\\])*")|\/\/.*|\/\*[\s\S]*?\*\//g;
const TRAILING_COMMAS = /("(?:\\.|[^"\\])*")|,(?=\s*[}\]])/g;

/** Returns the object in a file of SMAPI's, or `undefined` if it is damaged. */
async function readSmapiFile(path: string): Promise<Record<string, unknown> | undefined> {
  const text = await readFile(path, 'utf8').catch(() => '');
  return parseObjectText(text.replace(COMMENTS, '$1').replace(TRAILING_COMMAS, '$1'));
}

const readManifest = (folder: string) => readSmapiFile(join(folder, 'manifest.json'));

/** Returns our mod's folder below this one, or `undefined` if there is none. */
async function findMod(folder: string, depth = MAX_DEPTH): Promise<string | undefined> {
  const manifest = await readManifest(folder);
  if (textOf(manifest?.UniqueID).toLowerCase() === UNIQUE_ID) return folder;
  // SMAPI ignores mods inside other mods.
  if (manifest || depth === 0) return undefined;
  const entries = await readdir(folder, { withFileTypes: true }).catch(() => []);
  for (const entry of entries) {
    if (entry.isFile() || entry.name.startsWith('.')) continue;
    const found = await findMod(join(folder, entry.name), depth - 1);
    if (found) return found;
  }
  return undefined;
}

/** Returns our mod's folder, which the player may have moved. Otherwise the default one. */
export async function modDir(gamePath: string): Promise<string> {
  const mods = join(gamePath, 'Mods');
  const defaultDir = join(mods, FOLDER);
  const folder = (await findMod(defaultDir)) ?? (await findMod(mods)) ?? defaultDir;
  // Resolve links, so that the link itself stays.
  return realpath(folder).catch(() => folder);
}

/** Returns the player's settings under their names in the schema: SMAPI ignores case. */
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

/** Replaces each invalid setting with its default. */
function withValidValues(settings: Record<string, unknown> = {}): StardewModConfig {
  const { error } = ConfigSchema.safeParse(settings);
  const invalid = new Set(error?.issues.map(({ path }) => path[0]));
  return ConfigSchema.parse(
    Object.fromEntries(Object.entries(settings).filter(([name]) => !invalid.has(name))),
  );
}

export async function readManifestVersion(folder: string): Promise<string | null> {
  return textOf((await readManifest(folder))?.Version) || null;
}

const isComplete = async (folder: string) =>
  (await pathExists(join(folder, 'KezCompanion.dll'))) &&
  (await pathExists(join(folder, 'manifest.json')));

export const isModInstalled = async (gamePath: string) => isComplete(await modDir(gamePath));

const modIn = (packRoot: string) => join(packRoot, 'assets', 'stardew-mod', FOLDER);

/** Installs the mod. The player's settings and other files in its folder stay. */
export async function placeMod(gamePath: string, packRoot: string): Promise<StardewModConfig> {
  const source = modIn(packRoot);
  if (!(await isComplete(source))) {
    throw new CodedError(
      'GAME_INSTALL_FAILED',
      `the companion mod build is missing at ${source}; \`npm run packs\` makes it`,
    );
  }
  const folder = await modDir(gamePath);
  const existing = withValidValues(await readSettings(folder));
  const Token =
    existing.Token.length >= MIN_TOKEN_CHARS ? existing.Token : randomBytes(32).toString('hex');
  const config = { ...existing, Token };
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

/** Updates the mod if the pack has another build of it. Newer versions stay. */
export async function upgradeModIfNewer(
  gamePath: string,
  packRoot: string,
): Promise<{ upgraded: boolean; from: string | null; to: string | null }> {
  const folder = await modDir(gamePath);
  const [from, to] = [
    await readManifestVersion(folder),
    await readManifestVersion(modIn(packRoot)),
  ];
  // Compare the libraries too, because not every change has a new version.
  const [old, next] = await Promise.all(
    [folder, modIn(packRoot)].map((each) =>
      readFile(join(each, 'KezCompanion.dll'), 'latin1').catch(() => null),
    ),
  );
  const isInstalled = from !== null || old !== null;
  const isSame = from === to && old === next;
  if (!isInstalled || isSame || packModIsNewer(from, to)) return { upgraded: false, from, to };
  await placeMod(gamePath, packRoot);
  return { upgraded: true, from, to };
}
