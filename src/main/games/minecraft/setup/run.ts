import { msg } from '#shared/i18n/message';
import type { WizardInstallResult, WizardProgressEvent, WizardRun } from '#shared/minecraft/wizard';
import { onProgramEnd } from '../../../service/endings';
import { logger } from '../../../service/log';
import { withFileLock } from '../../../storage/fileLock';
import { observeWizardProgress } from '../../../telemetry/gameSetup';
import { scanMcInstalls } from '../installs/scan';
import { setupState } from '../installs/setupState';
import { explain } from './explain';
import { type Progress, prepareInstall, SetupFailure } from './prepareInstall';

type ReportProgress = (progress: WizardProgressEvent) => void;

interface Session {
  controller: AbortController;
  done: Promise<WizardInstallResult[]>;
}
const sessions = new Map<string, Session>();

onProgramEnd('servers', 'set-up of Minecraft', async () => {
  const running = [...sessions.values()];
  for (const { controller } of running) controller.abort(new Error('the program ends'));
  await Promise.allSettled(running.map(({ done }) => done));
});

/** Cancels a session. What it has finished stays. */
export function cancelSetup(sessionId: string): void {
  sessions.get(sessionId)?.controller.abort(new Error('cancelled'));
}

/** Prepares installs, one after another. The results include failures. */
export async function runSetup(
  run: WizardRun,
  reportProgress: ReportProgress,
): Promise<WizardInstallResult[]> {
  const { sessionId } = run;
  cancelSetup(sessionId);
  const controller = new AbortController();
  const session = { controller, done: prepareAll(run, controller.signal, reportProgress) };
  sessions.set(sessionId, session);
  try {
    return await session.done;
  } finally {
    if (sessions.get(sessionId) === session) sessions.delete(sessionId);
  }
}

async function prepareAll(
  { installIds, mcVersions, skinServerBaseUrl }: WizardRun,
  signal: AbortSignal,
  pushProgress: ReportProgress,
): Promise<WizardInstallResult[]> {
  const installs = await scanMcInstalls();
  const find = (id: string) => installs.find((install) => install.id === id);
  const reportProgress = observeWizardProgress(pushProgress, (id) => find(id)?.kind);

  const prepare = async (installId: string): Promise<WizardInstallResult> => {
    try {
      signal.throwIfAborted();
      const install = find(installId);
      if (!install) {
        throw new SetupFailure(
          'MC_INSTALL_NOT_FOUND',
          msg('Install no longer detected. Re-run setup.'),
        );
      }
      const options = {
        requestedVersion: mcVersions?.[installId],
        skinServerBaseUrl,
        signal,
        reportProgress: (progress: Progress) => reportProgress({ installId, ...progress }),
      };
      // Wait for an earlier session that is still ending.
      const prepared = await withFileLock(install.path, () => prepareInstall(install, options));
      reportProgress({ installId, stage: 'done' });
      return { installId, ok: true, ...prepared };
    } catch (failure) {
      const { step, reason } =
        failure instanceof SetupFailure
          ? failure
          : { step: 'FABRIC_INSTALL_FAILED', reason: failure };
      if (signal.aborted) {
        reportProgress({ installId, stage: 'cancelled' });
        return { installId, ok: false, error: step, message: msg('Cancelled.') };
      }
      const message = explain(reason);
      logger.warn(`wizard: ${step}: ${message}`);
      reportProgress({ installId, stage: 'failed', error: step, message });
      return { installId, ok: false, error: step, message };
    }
  };

  const results: WizardInstallResult[] = [];
  for (const id of installIds) {
    results.push(await prepare(id));
    if (signal.aborted) break;
  }
  await noteRun(results, skinServerBaseUrl).catch((error) =>
    logger.warn(`wizard: persist state failed: ${error.message}`),
  );
  return results;
}

async function noteRun(
  results: readonly WizardInstallResult[],
  skinServerBaseUrl: string,
): Promise<void> {
  const ready = results.filter(({ ok }) => ok).map(({ installId }) => installId);
  const port = Number(new URL(skinServerBaseUrl).port);
  await setupState.change((state) => ({
    ...state,
    hasRunOnce: true,
    enabledInstallIds: [...new Set([...state.enabledInstallIds, ...ready])],
    lastRunAt: new Date().toISOString(),
    lastSkinServerPort: port || state.lastSkinServerPort,
  }));
}
