import { z } from 'zod';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { errorName, loggerFor } from '../../service/log';
import { withFileLock } from '../../storage/fileLock';
import { setAside } from '../../storage/files';
import { readSecret, writeSecret } from '../../storage/secrets';
import { AccountSchema, type StoredAccount } from './accounts';

const log = loggerFor('chatgpt');

const VaultSchema = z
  .object({
    version: z.literal(1).catch(1),
    accounts: z
      .array(z.unknown())
      .catch([])
      .transform((accounts) =>
        accounts.flatMap((account) => AccountSchema.safeParse(account).data ?? []),
      ),
    activeId: z.string().nullable().catch(null),
    welcomeSeen: z.boolean().catch(false),
  })
  .transform((vault) => ({
    ...vault,
    activeId: vault.accounts.some(({ id }) => id === vault.activeId) ? vault.activeId : null,
  }));

/** The ChatGPT accounts of one profile. */
type Vault = z.infer<typeof VaultSchema>;

export const accountIn = ({ accounts }: Vault, id: string | null): StoredAccount | undefined =>
  accounts.find((account) => account.id === id);

/** The accounts in a file; none while it can't be read. Never rejects. */
export const readVault = (path: string): Promise<Vault> =>
  load(path).catch((error) => {
    log.warn(`accounts can't be read: ${codeOf(error) ?? errorName(error)}`);
    return VaultSchema.parse({});
  });

/** Accounts that couldn't be written, though their old tokens are void. */
const held = new Map<string, Vault>();

/**
 * Stores what `change` does to the accounts in a file, and answers with what it gives back. Rejects,
 * and leaves the file alone, while it can't be read; also while it can't be written, unless the
 * change must be kept in memory then.
 */
export const changeVault = <T>(
  path: string,
  change: (vault: Vault) => T,
  { mustHold = false } = {},
): Promise<T> =>
  // Not the lock of the file itself, which each reading and writing takes.
  withFileLock(`${path}#change`, async () => {
    const vault = await load(path);
    const before = JSON.stringify(vault);
    const outcome = change(vault);
    const after = JSON.stringify(vault);
    if (after === before && !held.has(path)) return outcome;
    try {
      await writeSecret(path, after);
      held.delete(path);
    } catch (error) {
      if (!mustHold) throw error;
      log.warn(`new tokens are kept in memory alone: ${codeOf(error) ?? errorName(error)}`);
      held.set(path, vault);
    }
    return outcome;
  });

async function load(path: string): Promise<Vault> {
  const unwritten = held.get(path);
  if (unwritten) return structuredClone(unwritten);
  let sealed: string | undefined;
  try {
    sealed = await readSecret(path);
  } catch (error) {
    if (codeOf(error) !== 'SECRET_DAMAGED') throw error;
    return startAnew(path);
  }
  if (sealed === undefined) return VaultSchema.parse({});
  const stored = parseObjectText(sealed);
  return stored ? VaultSchema.parse(stored) : startAnew(path);
}

async function startAnew(path: string): Promise<Vault> {
  await setAside(path);
  log.warn('the accounts file is damaged and was set aside');
  return VaultSchema.parse({});
}
