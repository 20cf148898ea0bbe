import { z } from 'zod';
import { paths } from '../../profile/paths';
import { SCOPE_LOCAL } from '../../profile/scope';
import { record } from '../../storage/record';

/** The time of the first offer for each account. No account is asked twice on one device. */
const offers = record(
  paths.localImportOfferedPath,
  z.object({
    version: z.literal(1).catch(1),
    accounts: z.record(z.string(), z.unknown()).catch({}),
  }),
);

const isAccount = (account: string) => account !== '' && account !== SCOPE_LOCAL;

export async function wasLocalImportOffered(account: string): Promise<boolean> {
  if (!isAccount(account)) return true;
  const { accounts } = await offers.read();
  return typeof accounts[account.toLowerCase()] === 'string';
}

export async function markLocalImportOffered(account: string, now = new Date()): Promise<void> {
  if (!isAccount(account)) return;
  await offers.change(({ version, accounts }) => ({
    version,
    accounts: { [account.toLowerCase()]: now.toISOString(), ...accounts },
  }));
}

/** Lets every account be asked again, because the local profile has new companions. */
export const forgetLocalImportOffers = () =>
  offers.change((stored) => ({ ...stored, accounts: {} }));
