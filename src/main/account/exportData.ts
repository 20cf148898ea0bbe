import { dialog } from 'electron';
import type { ExportResult } from '#shared/account';
import { normalizeUiLanguage } from '#shared/i18n/languages';
import { SAVE_COPY } from '#shared/i18n/mainTexts';
import { loadConfig } from '../config/store';
import { getCurrentAuthState } from '../hosted/authState';
import { backendError } from '../hosted/backendError';
import { currentSession, getAuthedClient } from '../hosted/client';
import { messageFor } from '../service/reach';
import { writeFileDurable } from '../storage/durable';
import { windowNamed } from '../windows/named';
import { refuse } from './authCall';

const TIMEOUT_MS = 15_000;

/** Saves the account's data from the hosted backend to a file that the user chooses. */
export async function exportData(): Promise<ExportResult> {
  try {
    const content = await buildExport();
    if (!content) return refuse('write_failed', 'Not signed in');
    const savedPath = await askForPath();
    if (!savedPath) return refuse('cancelled', 'Cancelled');
    const signal = AbortSignal.timeout(TIMEOUT_MS);
    // The user may replace an older export, which must outlast a full disk.
    await writeFileDurable(savedPath, JSON.stringify(content, null, 2), { signal }).catch(
      (error) => {
        throw signal.aborted ? new Error('Save timed out') : error;
      },
    );
    return { ok: true, savedPath };
  } catch (error) {
    return refuse('write_failed', messageFor(error));
  }
}

async function buildExport() {
  const state = getCurrentAuthState();
  const session = await currentSession();
  if (state.kind === 'local' || session?.userId !== state.user.id.toLowerCase()) return undefined;
  const { data, error, status } = await (await getAuthedClient(session.accessToken))
    .from('characters')
    .select('*')
    .eq('owner', state.user.id)
    .abortSignal(AbortSignal.timeout(TIMEOUT_MS));
  if (error) throw backendError('CLOUD_LIST_FAILED', { error, status });
  const { email, createdAt } = state.user;
  return {
    schemaVersion: 1,
    exportedAt: new Date().toISOString(),
    account: { email, createdAt },
    characters: data,
    sharing: [],
  };
}

async function askForPath(): Promise<string | undefined> {
  const { ui_language } = await loadConfig();
  const options = {
    title: SAVE_COPY[normalizeUiLanguage(ui_language)].account,
    defaultPath: `kez-export-${new Date().toISOString().slice(0, 10)}.json`,
    filters: [{ name: 'JSON', extensions: ['json'] }],
  };
  const window = windowNamed('main');
  const { canceled, filePath } = await (window
    ? dialog.showSaveDialog(window, options)
    : dialog.showSaveDialog(options));
  return canceled ? undefined : filePath || undefined;
}
