import { ensureJuk } from '../companions/juk';
import { onConfigChanged } from '../config/store';
import { backfillTotalPlaytimeOnce } from '../games/playtime';
import { setAuthState, toAuthUser } from '../hosted/authState';
import { readPersistedSession } from '../hosted/persistedSession';
import { ensureCloudDefaultForSignedIn } from '../llm/backendKind';
import { clearApiKeyWithProvider } from '../llm/keys';
import { runDefaultsToWorldMigration } from '../migration/defaultsToWorld';
import { migrateGlobalToProfile } from '../migration/partition';
import { runUuidRenameMigration } from '../migration/uuidRename';
import { getActiveScope, setActiveScope } from '../profile/scope';
import { logger } from '../service/log';
import { setMacMenu } from '../windows/menus';
import { applyLocaleDetection } from './localeDetect';
import { applyStoredTheme, applyTheme } from './nativeTheme';
import { runSteps, type Step } from './steps';

/** What the profile that a start opens needs before its pages may ask for anything. */
const steps: Step[] = [
  { name: 'profile scope', run: applyBootScope },
  { name: 'partition migration', run: migrateGlobalToProfile, onFailure: 'log' },
  { name: 'uuid-rename migration', run: runUuidRenameMigration, onFailure: 'log' },
  { name: 'defaults→world migration', run: runDefaultsToWorldMigration, onFailure: 'log' },
  { name: 'locale detection', run: applyLocaleDetection },
  {
    name: 'ensureCloudDefaultForSignedIn',
    run: ensureCloudDefaultForSignedIn,
    onFailure: 'log',
  },
  { name: 'playtime backfill', run: backfillTotalPlaytimeOnce, onFailure: 'log' },
  { name: 'first companion', run: ensureJuk, onFailure: 'log' },
  { name: 'theme', run: applyStoredTheme },
  { name: 'menu bar', run: setMacMenu, onFailure: 'log' },
];

export async function openFirstProfile(): Promise<void> {
  onConfigChanged(['theme_mode'], applyTheme);
  onConfigChanged(['ui_language'], () => void setMacMenu());
  clearApiKeyWithProvider();
  await runSteps(steps);
}

/** Opens the profile of whoever is still signed in from the last run. */
export async function applyBootScope(): Promise<void> {
  const session = await readPersistedSession().catch((error: Error) => {
    logger.warn(`boot scope detection failed, defaulting to local: ${error.message}`);
    return null;
  });
  setActiveScope(session?.user.id);
  if (session) setAuthState({ kind: 'signed_in', user: toAuthUser(session.user) });
  logger.info(`active profile scope: ${getActiveScope()}`);
}
