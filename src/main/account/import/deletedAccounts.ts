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

/** The accounts that were deleted on this device. */
const deleted = record(
  paths.deletedAccountsPath,
  z.object({
    accounts: AccountsSchema,
    /** Those whose profile still has companions in it. Nothing would ever open it again. */
    inhabited: AccountsSchema,
  }),
);

const withOne = (accounts: string[], account: string) => [...new Set([...accounts, account])];

export const noteDeleted = (account: string) =>
  deleted.change(({ accounts, inhabited }) => ({
    accounts: withOne(accounts, account),
    inhabited: withOne(inhabited, account),
  }));

/** The cloud may know companions as theirs for a while. */
export const readDeletedAccounts = async (): Promise<readonly string[]> =>
  (await deleted.read()).accounts;

/** Nobody is left there who could be missed, nor one whose file can't be read. */
async function isDeserted(account: string): Promise<boolean> {
  const [readable, stored] = await Promise.all([listCharacters(account), storedIds(account)]);
  if (readable.length < stored.length) return false;
  const { migratableCharacterIds, memoryOnlyCharacterIds } = companionsToMove(
    await peekProfile(account),
  );
  return migratableCharacterIds.length + memoryOnlyCharacterIds.length === 0;
}

/**
 * Lets the user go on without an account that they can't get into any more, as after its deletion on
 * another computer. Its companions come along; its keys and settings stay, should it open again.
 */
export async function leaveAccount(): Promise<void> {
  const state = getCurrentAuthState();
  if (state.kind !== 'local' || !state.lapsed || getActiveScope() !== SCOPE_LOCAL) return;
  const account = state.lapsed.id;
  const { failed } = await takeIn(account);
  if (failed.length > 0) throw new Error(`${failed.length} companions couldn't come along`);
  await forgetLapsedUser(account);
}

const takeIn = async (account: string) =>
  moveProfile(companionsToMove(await peekProfile(account)), { from: account, to: SCOPE_LOCAL });

/**
 * Companions stay on this device when their account goes: they live on in the profile of nobody. The
 * account's keys and settings go with it.
 */
export async function takeInCompanionsOfDeleted(): Promise<void> {
  if (getActiveScope() !== SCOPE_LOCAL) return;
  for (const account of (await deleted.read()).inhabited) {
    const { failed } = await takeIn(account);
    // Whoever couldn't come, or be read, has another chance the next time.
    if (failed.length > 0 || !(await isDeserted(account))) continue;
    await removeAll(pathsOf(account).profileRoot());
    await deleted.change((known) => ({
      ...known,
      inhabited: known.inhabited.filter((it) => it !== account),
    }));
  }
}
