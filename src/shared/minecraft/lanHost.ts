/** What is known of the game client that hosts an open Minecraft LAN world. */
export type LanHost = {
  client: 'lunar' | 'neoforge' | 'quilt' | 'fabric' | 'forge' | 'vanilla' | 'unknown';
  kezSkinMod: boolean;
  /** Mods beside ours in a Fabric host's folder; null where nobody could count them. */
  otherModCount: number | null;
  forgeLaunchTarget: boolean;
  /** Forge mods that the world announces; null when it announces no Forge at all. */
  forgeModCount: number | null;
};

type MaybeHost = LanHost | null | undefined;

/** "forge" turns companions away; with the others they can join, with something missing. */
export type LanHostWarning = 'forge' | 'lunar' | 'vanilla' | 'modded';

export function lanHostWarning(host: MaybeHost): LanHostWarning | null {
  if (!host) return null;
  const forge = hasStrongForgeEvidence(host);
  switch (host.client) {
    case 'lunar':
    case 'vanilla':
      return host.client;
    case 'forge':
    case 'neoforge':
      return forge ? 'forge' : 'modded';
    case 'quilt':
      return 'modded';
    case 'fabric':
      return host.otherModCount ? 'modded' : null;
    default:
      return forge ? 'forge' : null;
  }
}

const hasStrongForgeEvidence = (
  host: Pick<LanHost, 'forgeModCount' | 'forgeLaunchTarget'>,
): boolean => typeof host.forgeModCount === 'number' || host.forgeLaunchTarget;

/** Whether the host is of the Forge family, even where it might let a companion in. */
export const isForgeFamilyLanHost = (host: MaybeHost): boolean =>
  host?.client === 'forge' || host?.client === 'neoforge' || lanHostWarning(host) === 'forge';

/** The code of a summon refused because of a Forge world. */
export const FORGE_HOST_BLOCKED = 'FORGE_HOST_BLOCKED';

type ForgeLoader = 'Forge' | 'NeoForge';

export function forgeHostBlock(host: MaybeHost): { loader: ForgeLoader } | null {
  if (lanHostWarning(host) !== 'forge') return null;
  return { loader: host?.client === 'neoforge' ? 'NeoForge' : 'Forge' };
}

/** The interface finds the loader's name in it again. */
export const forgeHostBlockedMessage = (loader: ForgeLoader): string =>
  `Kez can't join ${loader} worlds. To play together, open the Kez profile in the Minecraft Launcher, open or create a world there, and open it to LAN.`;

/** Of the analytics event "summon_blocked". */
export const summonBlockedProps = (
  characterId: string,
  host: MaybeHost,
  path: 'button' | 'chat' | 'voice',
) => ({
  character_id: characterId,
  game: 'minecraft',
  reason: FORGE_HOST_BLOCKED,
  loader: forgeHostBlock(host)?.loader ?? 'unknown',
  host_client: host?.client ?? 'unknown',
  path,
});
