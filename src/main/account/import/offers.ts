import { z } from 'zod';
import { paths } from '../../profile/paths';
import { SCOPE_LOCAL } from '../../profile/scope';
import { record } from '../../storage/record';

/** The time of each account's first answer since it signed in. Later starts don't ask again. */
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

/**
 * Forgets the offer to an account that signs in, because it is asked again. If the program ends
 * before the answer, the next start asks.
 */
export const forgetLocalImportOffer = (account: string) =>
  offers.change(({ version, accounts: { [account.toLowerCase()]: _, ...accounts } }) => ({
    version,
    accounts,
  }));
