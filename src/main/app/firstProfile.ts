import { followSettings } from '../config/followSettings';
import { setAuthState, toAuthUser } from '../hosted/authState';
import { readPersistedSession } from '../hosted/persistedSession';
import { clearApiKeyWithProvider } from '../llm/keys';
import { migrateGlobalToProfile } from '../migration/partition';
import { runUuidRenameMigration } from '../migration/uuidRename';
import { getActiveScope, setActiveScope } from '../profile/scope';
import { logger } from '../service/log';
import { setMacMenu } from '../windows/menus';
import { applyTheme } from './nativeTheme';
import { preparations } from './preparations';
import { runSteps, type Step } from './steps';

/** The steps that prepare the first profile before pages may ask for data. */
const steps: Step[] = [
  { name: 'profile scope', run: applyBootScope },
  { name: 'partition migration', run: migrateGlobalToProfile, onFailure: 'log' },
  { name: 'uuid-rename migration', run: runUuidRenameMigration, onFailure: 'log' },
  ...preparations(),
  { name: 'theme', run: () => followSettings(['theme_mode'], applyTheme) },
  { name: 'menu bar', run: () => followSettings(['ui_language'], setMacMenu), onFailure: 'log' },
];

export async function openFirstProfile(): Promise<void> {
  clearApiKeyWithProvider();
  await runSteps(steps);
}

/** Opens the profile of the account that is still signed in from the last run. */
export async function applyBootScope(): Promise<void> {
  const session = await readPersistedSession().catch((error: Error) => {
    logger.warn(`boot scope detection failed, defaulting to local: ${error.message}`);
    return null;
  });
  setActiveScope(session?.user.id);
  if (session) setAuthState({ kind: 'signed_in', user: toAuthUser(session.user) });
  logger.info(`active profile scope: ${getActiveScope()}`);
}
