import type { McInstall } from '#shared/minecraft/installs';
import { logger } from '../../../service/log';
import { kezGameDirFor, versionsWithKezDir } from '../installs/launcherProfiles';
import { scanMcInstalls } from '../installs/scan';
import { setupState } from '../installs/setupState';
import { hasSkinSource, setSkinSource } from './skinSource';

/**
 * Tells the skin mods where the skins are now, if the server has another port than at the last
 * start. Where one of them can't be told, the next start tries again.
 */
export async function followSkinServer({ baseUrl, port }: { baseUrl: string; port: number }) {
  const { hasRunOnce, enabledInstallIds, lastSkinServerPort } = await setupState.read();
  if (!hasRunOnce || lastSkinServerPort === port) return;
  const notePort = (lastSkinServerPort: number | null) =>
    setupState.change((state) => ({ ...state, lastSkinServerPort }));
  // From here on they differ, and the old port would be as wrong as the new one.
  await notePort(null);
  logger.info(`skin server port drift detected, rewriting ${enabledInstallIds.length} CSL configs`);
  const installs = (await scanMcInstalls()).filter(({ id }) => enabledInstallIds.includes(id));
  let isWhole = true;
  for (const install of installs) {
    for (const gameDir of await skinModFolders(install)) {
      try {
        if (await hasSkinSource(gameDir)) await setSkinSource(gameDir, baseUrl);
      } catch (error) {
        isWhole = false;
        logger.warn(`port drift rewrite: ${install.id} failed: ${(error as Error).message}`);
      }
    }
  }
  if (isWhole) await notePort(port);
}

/** Returns the folders into which the setup may have brought the mod. */
async function skinModFolders({ kind, path }: McInstall): Promise<string[]> {
  if (kind === 'lunar') return [];
  if (kind === 'curseforge') return [path];
  return (await versionsWithKezDir(path)).map((version) => kezGameDirFor(path, version));
}
