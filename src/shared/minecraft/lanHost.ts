/** Facts about the game client that hosts an open Minecraft LAN world. */
export type LanHost = {
  client: 'lunar' | 'neoforge' | 'quilt' | 'fabric' | 'forge' | 'vanilla' | 'unknown';
  kezSkinMod: boolean;
  /** The number of other mods in a Fabric host's folder; `null` if unknown. */
  otherModCount: number | null;
  forgeLaunchTarget: boolean;
  /** The number of Forge mods that the world announces; `null` if it doesn't mention Forge. */
  forgeModCount: number | null;
};

type MaybeHost = LanHost | null | undefined;

/** With "forge", companions can't join. With the others they can, but something is missing. */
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

/** Whether the host uses Forge or NeoForge, even if companions might be able to join. */
export const isForgeFamilyLanHost = (host: MaybeHost): boolean =>
  host?.client === 'forge' || host?.client === 'neoforge' || lanHostWarning(host) === 'forge';

/** The error code if a summon was refused because of a Forge world. */
export const FORGE_HOST_BLOCKED = 'FORGE_HOST_BLOCKED';

type ForgeLoader = 'Forge' | 'NeoForge';

export function forgeHostBlock(host: MaybeHost): { loader: ForgeLoader } | null {
  if (lanHostWarning(host) !== 'forge') return null;
  return { loader: host?.client === 'neoforge' ? 'NeoForge' : 'Forge' };
}

/** The interface reads the loader's name from this message. */
export const forgeHostBlockedMessage = (loader: ForgeLoader): string =>
  `Kez can't join ${loader} worlds. To play together, open the Kez profile in the Minecraft Launcher, open or create a world there, and open it to LAN.`;

/** Returns the properties of the analytics event "summon_blocked". */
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
