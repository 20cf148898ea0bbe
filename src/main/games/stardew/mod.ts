import { randomBytes } from 'node:crypto';
import { cp, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { z } from 'zod';
import { CodedError } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { pathExists } from '../machine';
import { packModIsNewer } from '../modVersions';
import { replaceFolder } from '../replaceFolder';

// Our mod in the player's game, which serves the bots of companions.

const FOLDER = 'KezCompanion';
const CONFIG = 'config.json';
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

export const modDir = (gamePath: string) => join(gamePath, 'Mods', FOLDER);

/** Null for one that isn't there or that the mod couldn't read either. */
export async function readModConfig(gamePath: string): Promise<StardewModConfig | null> {
  const text = await readFile(join(modDir(gamePath), CONFIG), 'utf8').catch(() => '');
  return ConfigSchema.safeParse(parseObjectText(text.replace(/^\uFEFF/, ''))).data ?? null;
}

export async function readManifestVersion(folder: string): Promise<string | null> {
  const text = await readFile(join(folder, 'manifest.json'), 'utf8').catch(() => '');
  const { Version: version } = parseObjectText(text.replace(/^\uFEFF/, '')) ?? {};
  return typeof version === 'string' ? version : null;
}

const isWhole = async (folder: string) =>
  (await pathExists(join(folder, 'KezCompanion.dll'))) &&
  (await pathExists(join(folder, 'manifest.json')));

export const isModInstalled = (gamePath: string) => isWhole(modDir(gamePath));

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
  const folder = modDir(gamePath);
  const old = (await readModConfig(gamePath)) ?? ConfigSchema.parse({});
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
  const folder = modDir(gamePath);
  const [from, to] = [
    await readManifestVersion(folder),
    await readManifestVersion(modIn(packRoot)),
  ];
  const isThereAtAll = from !== null || (await pathExists(join(folder, 'KezCompanion.dll')));
  if (!isThereAtAll || !packModIsNewer(to, from)) return { upgraded: false, from, to };
  await placeMod(gamePath, packRoot);
  return { upgraded: true, from, to };
}
