import type { McInstall } from '#shared/minecraft/installs';
import { logger } from '../../../service/log';
import { kezGameDirFor, versionsWithKezDir } from '../installs/launcherProfiles';
import { scanMcInstalls } from '../installs/scan';
import { setupState } from '../installs/setupState';
import { hasSkinSource, setSkinSource } from './skinSource';

/**
 * Updates the skin server's address in the skin mods if its port has changed. If one can't be
 * updated, the next start tries again.
 */
export async function followSkinServer({ baseUrl, port }: { baseUrl: string; port: number }) {
  const { hasRunOnce, enabledInstallIds, lastSkinServerPort } = await setupState.read();
  if (!hasRunOnce || lastSkinServerPort === port) return;
  const notePort = (lastSkinServerPort: number | null) =>
    setupState.change((state) => ({ ...state, lastSkinServerPort }));
  // Forget the port first: if this is interrupted, the mods have different ports.
  await notePort(null);
  logger.info(`skin server port drift detected, rewriting ${enabledInstallIds.length} CSL configs`);
  const installs = (await scanMcInstalls()).filter(({ id }) => enabledInstallIds.includes(id));
  let isComplete = true;
  for (const install of installs) {
    for (const gameDir of await skinModFolders(install)) {
      try {
        if (await hasSkinSource(gameDir)) await setSkinSource(gameDir, baseUrl);
      } catch (error) {
        isComplete = false;
        logger.warn(`port drift rewrite: ${install.id} failed: ${(error as Error).message}`);
      }
    }
  }
  if (isComplete) await notePort(port);
}

/** Returns the folders to which the setup may have added the mod. */
async function skinModFolders({ kind, path }: McInstall): Promise<string[]> {
  if (kind === 'lunar') return [];
  if (kind === 'curseforge') return [path];
  return (await versionsWithKezDir(path)).map((version) => kezGameDirFor(path, version));
}
