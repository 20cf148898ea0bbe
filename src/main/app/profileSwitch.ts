import { mkdirSync } from 'node:fs';
import { IpcChannel } from '#shared/ipc/contract';
import type { ScopeChange } from '#shared/ipc/program';
import { adoptAccountName } from '../account/accountName';
import { cacheMyCloudCharacters } from '../companions/cloud/localCopies';
import { bringFirstRun } from '../companions/drafts';
import { applySettings } from '../config/followSettings';
import { checkSessionsOfLastRun } from '../conversation/nextStep/afterStart';
import { askForSetupOnce } from '../games/minecraft/setup/askForSetup';
import { restoreKezlinkHost } from '../kezlink/session/start';
import { getAiBackendKind } from '../llm/backendKind';
import { pushBackendKind } from '../llm/capability';
import {
  ACCOUNT_TEARDOWN_CEILING_MS,
  beginScopeSwitch,
  drainScopedWrites,
  noteScopeChanged,
  trackScopedWrite,
  withAccountTeardown,
} from '../profile/barrier';
import {
  currentUserId,
  getActiveScope,
  profileRootFor,
  SCOPE_LOCAL,
  setActiveScope,
} from '../profile/scope';
import { endStage, type Stage } from '../service/endings';
import { logger } from '../service/log';
import { settlesWithin } from '../service/settlesWithin';
import { followAnalyticsProfile } from '../telemetry/analytics';
import { pushTo } from '../windows/push';
import { keepLanguage } from './localeDetect';
import { preparations } from './preparations';
import { runSteps, type Step } from './steps';

/** The steps that prepare the new profile. Each one can fail alone. */
const steps: Step[] = [
  { name: 'analytics', run: followAnalyticsProfile, onFailure: 'log' },
  ...preparations([
    {
      name: 'name from the account',
      run: () => waitForCloud(adoptAccountName()),
      onFailure: 'log',
    },
    {
      name: 'companions from the account',
      run: () => waitForCloud(trackScopedWrite(cacheMyCloudCharacters(currentUserId()))),
      onFailure: 'log',
    },
  ]),
  { name: 'set-up of Minecraft', run: askForSetupOnce, onFailure: 'log' },
  { name: 'settings', run: applySettings, onFailure: 'log' },
  { name: 'chats of the last run', run: checkSessionsOfLastRun, onFailure: 'log' },
  {
    name: 'model access',
    run: async () => pushBackendKind(await getAiBackendKind()),
    onFailure: 'log',
  },
];

/** After a sign-in, `preparations` does this once the account's name is known. */
const firstRunFrom = (account: string): Step => ({
  name: 'first run of the account',
  run: () => bringFirstRun(account),
  onFailure: 'log',
});

/** The longest time that the user waits for data from the cloud. */
const PROFILE_MOVE_STEP_TIMEOUT_MS = 15_000;

const waitForCloud = (work: Promise<unknown>) => settlesWithin(work, PROFILE_MOVE_STEP_TIMEOUT_MS);

let lastSwitch: Promise<unknown> = Promise.resolve();

/**
 * Opens an account's profile, or the local one for `null`. Waits for earlier switches. Sessions and
 * chat turns are refused until it resolves.
 */
export function switchScopeForAuth(
  userId: string | null,
  { restored = false } = {},
): Promise<void> {
  const release = beginScopeSwitch();
  const scope = userId?.toLowerCase() ?? SCOPE_LOCAL;
  const run = lastSwitch.then(() => switchScope(scope, restored)).finally(release);
  lastSwitch = run.catch(() => {});
  // Open the companion's room after the switch, since sessions are refused during it.
  void lastSwitch.then(restoreKezlinkHost);
  return run;
}

async function switchScope(scope: string, restored: boolean): Promise<void> {
  const previous = getActiveScope();
  if (scope === previous) return;
  const reason = reasonFor(previous, scope);
  // Create the folder first: if that fails, the old profile stays open.
  mkdirSync(profileRootFor(scope), { recursive: true });

  await withAccountTeardown(endAccountSessions).catch((error) =>
    logger.warn(`profileScope: ending the old account's sessions failed: ${error.message}`),
  );
  setActiveScope(scope);
  noteScopeChanged();
  logger.info(`profileScope: ${previous} → ${scope} (${reason})`);
  await runSteps([
    { name: 'chosen language', run: () => keepLanguage(previous), onFailure: 'log' },
    ...(reason === 'sign-out' ? [firstRunFrom(previous)] : []),
    ...steps,
  ]);
  const change: ScopeChange = { scope, reason, ...(restored && { restored }) };
  pushTo('main', IpcChannel.app.scopeChanged, change);
}

function reasonFor(previous: string, scope: string): ScopeChange['reason'] {
  if (previous === SCOPE_LOCAL) return 'sign-in';
  return scope === SCOPE_LOCAL ? 'sign-out' : 'switch';
}

async function endAccountSessions(): Promise<void> {
  const end = (stage: Stage) => endStage(stage, 'account_switch', ACCOUNT_TEARDOWN_CEILING_MS);
  // End these in parallel with the bots. They count as writes, so the drain below waits for them.
  for (const stage of ['sessions', 'room'] as const) void trackScopedWrite(end(stage));
  try {
    // Tell the page to end its sessions too.
    pushTo('main', IpcChannel.app.scopeEnding);
  } catch (error) {
    logger.warn(`account switch: scope-ending push failed: ${(error as Error).message}`);
  }
  await end('bots');
  if (await drainScopedWrites()) return;
  logger.warn('account switch: closing rows still in flight after the drain timeout');
}
