import { z } from 'zod';
import { paths } from '../../profile/paths';
import { getActiveScope, SCOPE_LOCAL } from '../../profile/scope';
import { record } from '../../storage/record';
import { peekProfile, whoTravels } from './localProfile';
import { moveProfile } from './moveProfile';

/** Accounts that were deleted, and whose profile nothing would ever open again. */
const deleted = record(
  paths.deletedAccountsPath,
  z.object({ accounts: z.array(z.guid()).catch([]) }),
);

export const noteDeleted = (account: string) =>
  deleted.change(({ accounts }) => ({ accounts: [...new Set([...accounts, account])] }));

/** Companions stay on this device when their account goes: they live on in the profile of nobody. */
export async function takeInCompanionsOfDeleted(): Promise<void> {
  if (getActiveScope() !== SCOPE_LOCAL) return;
  for (const account of (await deleted.read()).accounts) {
    const found = whoTravels(await peekProfile(account));
    const { failed } = await moveProfile(found, { from: account, to: SCOPE_LOCAL });
    // Whoever couldn't come has another chance the next time.
    if (failed.length > 0) continue;
    await deleted.change(({ accounts }) => ({ accounts: accounts.filter((it) => it !== account) }));
  }
}
