import type { Modal } from '../stores/places';
import { lazily, type TableOf } from './tables';

/** The component of each `Modal`, which `openModal({ kind, … })` opens. It also gets `onClose`. */
export const DIALOGS: TableOf<Modal, { onClose: () => void }> = {
  // In alphabetical order.
  'backseat-game': lazily(() => import('../backseat/game/GameDialog')),
  'bot-crash': lazily(() => import('../games/CrashDialog')),
  'creation-limit': lazily(() => import('../companion/create/CreationLimitModal')),
  'delete-account': lazily(() => import('../settings/DeleteAccountModal')),
  'game-error': lazily(() => import('../games/GameErrorDialog')),
  'game-setup': lazily(() => import('../games/WorldDialog')),
  'games-picker': lazily(() => import('../games/GamesPicker')),
  'lan-host-warning': lazily(() => import('../games/minecraft/dialogs/HostWarningDialog')),
  'lan-not-open': lazily(() => import('../games/minecraft/dialogs/NoWorldDialog')),
  'mc-setup': lazily(() => import('../games/minecraft/dialogs/WorldDialog')),
  'modded-host': lazily(() => import('../games/minecraft/dialogs/ModdedHostDialog')),
  'move-in': lazily(() => import('../room/flows/MoveInSheet')),
  'share-screen': lazily(() => import('../backseat/ShareDialog')),
  'sign-in': lazily(() => import('../account/SignInModal')),
  'summon-conflict': lazily(() => import('../games/minecraft/dialogs/NameClashDialog')),
  'switch-games': lazily(() => import('../games/SwitchGames')),
  'unsupported-version': lazily(() => import('../games/minecraft/dialogs/VersionDialog')),
};
