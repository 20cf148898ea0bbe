import type { BotStatus } from '#shared/ipc/games/bots';
import type { LanHost } from '#shared/minecraft/lanHost';
import type { Modal } from '../../stores/places';
import { nameClash } from './obstacles';

/** Returns the dialog for an error in Minecraft; `null` if there is no special one. */
export function dialogInMinecraft({ characterId, error, message = '' }: BotStatus): Modal | null {
  switch (error) {
    case 'LAN_NOT_OPEN':
      return { kind: 'lan-not-open', characterId };
    case 'UNSUPPORTED_MC_VERSION':
      return { kind: 'unsupported-version', characterId, message };
    case 'MODDED_HOST_REJECTED':
      return { kind: 'modded-host', characterId, message };
    case 'FORGE_HOST_BLOCKED':
      return { kind: 'lan-host-warning', characterId, warning: 'forge', host: forgeHost(message) };
    case 'ONLINE_MODE_REJECTED':
      // The dialog's text already explains everything.
      return { kind: 'game-error', characterId, game: 'minecraft', error, message: '' };
    case 'SUMMON_USERNAME_CONFLICT':
      return nameClash(characterId);
    default:
      return null;
  }
}

/** Builds a host from the message of a rejection, which is all that is known. */
const forgeHost = (message: string): LanHost => ({
  client: /neoforge/i.test(message) ? 'neoforge' : 'forge',
  kezSkinMod: false,
  otherModCount: null,
  forgeLaunchTarget: true,
  forgeModCount: null,
});
