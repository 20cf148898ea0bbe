import { stat } from 'node:fs/promises';
import type { ProfileSetup } from '#shared/ipc/settings';
import { configPathOf } from '../config/copies';
import { configShowsPriorSetup } from '../config/priorSetup';
import { loadConfig } from '../config/store';
import { paths } from '../profile/paths';
import { accountOf, getActiveScope, SCOPE_UUID_RE } from '../profile/scope';
import { settlesWithin } from '../service/settlesWithin';
import { adoptAccountName } from './accountName';
import { entriesOf } from './import/moving';

const CLOUD_NAME_TIMEOUT_MS = 5000;

/**
 * Returns whether the profile was set up before, and the user's name. Rejects if that is unknown.
 * Otherwise the user would be asked again, and replace the old name.
 */
export async function readProfileSetupState(): Promise<ProfileSetup> {
  const scope = getActiveScope();
  const readName = async () => (await loadConfig({ scope })).preferred_name.trim();
  const storedName = await readName();
  if (storedName) return { returning: true, preferredName: storedName };
  const returning = await configShowsPriorSetup({ scope });
  if (!accountOf(scope)) {
    return { returning, preferredName: returning ? '' : await latestAccountName() };
  }
  // The name may have been set on another computer, or lost on this one.
  let isNameRead = false;
  const reading = adoptAccountName().then((answer) => {
    isNameRead = answer;
  });
  await settlesWithin(reading, CLOUD_NAME_TIMEOUT_MS);
  const preferredName = await readName();
  if (!isNameRead && !returning) throw new Error("the account's name can't be read");
  return { returning: returning || preferredName !== '', preferredName };
}

/** Returns the user's name in the account that was used last on this computer, or an empty text. */
async function latestAccountName(): Promise<string> {
  const accounts = (await entriesOf(paths.profilesDir())).filter(({ name }) =>
    SCOPE_UUID_RE.test(name),
  );
  const names = accounts.map(async ({ name: scope }) => ({
    name: (await loadConfig({ scope })).preferred_name.trim(),
    usedAt: await stat(configPathOf(scope)).then(
      ({ mtimeMs }) => mtimeMs,
      () => 0,
    ),
  }));
  const known = (await Promise.all(names)).filter(({ name }) => name !== '');
  return known.sort((a, b) => b.usedAt - a.usedAt)[0]?.name ?? '';
}
