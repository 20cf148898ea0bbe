import { z } from 'zod';
import { listCharacters, storedIds } from '../../companions/characters';
import { getCurrentAuthState } from '../../hosted/authState';
import { paths, pathsOf } from '../../profile/paths';
import { getActiveScope, SCOPE_LOCAL } from '../../profile/scope';
import { removeAll } from '../../storage/files';
import { record } from '../../storage/record';
import { forgetLapsedUser } from '../lapsedUser';
import { companionsToMove, peekProfile } from './localProfile';
import { moveProfile } from './moveProfile';

const AccountsSchema = z.array(z.guid()).catch([]);

/** Accounts that were deleted on this device. */
const deleted = record(
  paths.deletedAccountsPath,
  z.object({
    accounts: AccountsSchema,
    /** Deleted accounts whose profile still has companions to move. */
    inhabited: AccountsSchema,
  }),
);

const withAccount = (accounts: string[], account: string) => [...new Set([...accounts, account])];

export const noteDeleted = (account: string) =>
  deleted.change(({ accounts, inhabited }) => ({
    accounts: withAccount(accounts, account),
    inhabited: withAccount(inhabited, account),
  }));

/** Returns the deleted accounts. The cloud may still name them as owners for a while. */
export const readDeletedAccounts = async (): Promise<readonly string[]> =>
  (await deleted.read()).accounts;

/** Whether the account's profile has no companions left, not even unreadable ones. */
async function isEmptied(account: string): Promise<boolean> {
  const [readable, stored] = await Promise.all([listCharacters(account), storedIds(account)]);
  if (readable.length < stored.length) return false;
  const { migratableCharacterIds, memoryOnlyCharacterIds } = companionsToMove(
    await peekProfile(account),
  );
  return migratableCharacterIds.length + memoryOnlyCharacterIds.length === 0;
}

/**
 * Moves the companions of a lapsed account into the local profile. The account may have been
 * deleted on another computer. Keys and settings stay, in case the account opens again.
 */
export async function leaveAccount(): Promise<void> {
  const state = getCurrentAuthState();
  if (state.kind !== 'local' || !state.lapsed || getActiveScope() !== SCOPE_LOCAL) return;
  const account = state.lapsed.id;
  const { failed } = await moveCompanions(account);
  if (failed.length > 0) throw new Error(`${failed.length} companions couldn't come along`);
  await forgetLapsedUser(account);
}

const moveCompanions = async (account: string) =>
  moveProfile(companionsToMove(await peekProfile(account)), { from: account, to: SCOPE_LOCAL });

/**
 * Moves the companions of deleted accounts into the local profile. Then deletes the accounts'
 * profiles.
 */
export async function moveCompanionsOfDeleted(): Promise<void> {
  if (getActiveScope() !== SCOPE_LOCAL) return;
  for (const account of (await deleted.read()).inhabited) {
    const { failed } = await moveCompanions(account);
    // Companions that couldn't be moved or read are tried again next time.
    if (failed.length > 0 || !(await isEmptied(account))) continue;
    await removeAll(pathsOf(account).profileRoot());
    await deleted.change((stored) => ({
      ...stored,
      inhabited: stored.inhabited.filter((it) => it !== account),
    }));
  }
}
