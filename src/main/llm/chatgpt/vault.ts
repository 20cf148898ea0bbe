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

/** Reads the accounts in a file. Resolves to none if it can't be read. Never rejects. */
export const readVault = (path: string): Promise<Vault> =>
  load(path).catch((error) => {
    log.warn(`accounts can't be read: ${codeOf(error) ?? errorName(error)}`);
    return VaultSchema.parse({});
  });

/** Accounts with new tokens that couldn't be written. The old tokens in the file no longer work. */
const unsaved = new Map<string, Vault>();

/**
 * Changes the accounts in a file, and resolves to what `change` returns. Rejects if the file can't
 * be read or written. With `keepUnsaved`, accounts that can't be written stay in memory instead.
 */
export const changeVault = <T>(
  path: string,
  change: (vault: Vault) => T,
  { keepUnsaved = false } = {},
): Promise<T> =>
  // A lock of its own, because reading and writing take the file's lock.
  withFileLock(`${path}#change`, async () => {
    const vault = await load(path);
    const before = JSON.stringify(vault);
    const outcome = change(vault);
    const after = JSON.stringify(vault);
    if (after === before && !unsaved.has(path)) return outcome;
    try {
      await writeSecret(path, after);
      unsaved.delete(path);
    } catch (error) {
      if (!keepUnsaved) throw error;
      log.warn(`new tokens are kept in memory alone: ${codeOf(error) ?? errorName(error)}`);
      unsaved.set(path, vault);
    }
    return outcome;
  });

async function load(path: string): Promise<Vault> {
  const unwritten = unsaved.get(path);
  if (unwritten) return structuredClone(unwritten);
  let sealed: string | undefined;
  try {
    sealed = await readSecret(path);
  } catch (error) {
    if (codeOf(error) !== 'SECRET_DAMAGED') throw error;
    return startEmpty(path);
  }
  if (sealed === undefined) return VaultSchema.parse({});
  const stored = parseObjectText(sealed);
  return stored ? VaultSchema.parse(stored) : startEmpty(path);
}

async function startEmpty(path: string): Promise<Vault> {
  await setAside(path);
  log.warn('the accounts file is damaged and was set aside');
  return VaultSchema.parse({});
}
