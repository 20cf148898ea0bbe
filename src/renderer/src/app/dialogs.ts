import { type Asked, type Entry, lazily } from './tables';

/**
 * What opens over a screen: `openModal({ kind, … })` follows from an entry as `navigate` does from
 * those of `screens.ts`. Its component is given `onClose` too.
 */
export const DIALOGS = {
  // In the order of the alphabet.
  'creation-limit': lazily(() => import('../companion/create/CreationLimitModal')),
  'delete-account': lazily(() => import('../settings/DeleteAccountModal')),
  'move-in': lazily(() => import('../room/flows/MoveInSheet')),
  'sign-in': lazily(() => import('../account/SignInModal')),
} satisfies Record<string, Entry>;

export type Modal = Asked<typeof DIALOGS, 'onClose'>;
