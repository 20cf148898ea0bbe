import type { BotStatus } from '#shared/ipc/games/bots';
import type { Modal } from '../stores/places';
import { dialogInMinecraft } from './minecraft/failures';
import { troubleClass } from './trouble';

/** Errors that only the user can resolve. */
const FOR_THE_USER = new Set([
  'KICKED',
  'GAME_WORLD_NOT_OPEN',
  'GAME_NOT_INSTALLED',
  'GAME_INSTALL_FAILED',
  'GAME_NOT_ANSWERING',
  'GAME_VERSION_UNSUPPORTED',
  'GAME_PACK_DOWNLOAD_FAILED',
  'DST_SPAWN_FAILED',
  'DST_PORT_IN_USE',
  'DST_BODY_DIED',
  'DST_DIED_TOO_OFTEN',
  'DST_DANGEROUS_SPOT',
  'STARDEW_FARMHAND_NO_MOD',
  'STARDEW_NOT_HOST',
  'SMAPI_INSTALL_FAILED',
  'SMAPI_NETWORK_FAILED',
  'SMAPI_PERMISSION_DENIED',
  'SMAPI_GAME_RUNNING',
  'SMAPI_ANTIVIRUS_SUSPECTED',
]);

/** Returns the dialog for an error; `null` if the game's panel shows it. */
export function dialogFor(status: BotStatus): Modal | null {
  const { kind, characterId, game, message = '', transient, midSession } = status;
  if (kind !== 'error' || transient) return null;
  const error = troubleClass(status);
  const minecraftDialog =
    game === 'minecraft' && !midSession && dialogInMinecraft({ ...status, error });
  if (minecraftDialog) return minecraftDialog;
  const ended = { characterId, game, error, message };
  if (FOR_THE_USER.has(error)) return { kind: 'game-error', ...ended, midSession };
  return midSession ? { kind: 'bot-crash', ...ended } : null;
}
