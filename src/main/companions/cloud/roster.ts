import type { UserConfig } from '#shared/config';
import { configPathOf } from '../../config/copies';
import { loadConfig } from '../../config/store';
import { currentSession, getAuthedClient } from '../../hosted/client';
import { withTimeout } from '../../hosted/withTimeout';
import { isProfileOpen } from '../../profile/barrier';
import { accountOf, getActiveScope } from '../../profile/scope';
import { logger } from '../../service/log';
import { fileTroubles } from '../../storage/troubles';

interface RosterEntry {
  character_id: string;
  source: 'default' | 'world';
}

/** Lists the companions of others that the user has added. */
function rosterFromConfig(
  config: Pick<UserConfig, 'added_default_ids' | 'added_world_ids'>,
): RosterEntry[] {
  const sources = new Map<string, RosterEntry['source']>();
  for (const id of config.added_default_ids) sources.set(id, 'default');
  for (const id of config.added_world_ids) sources.set(id, 'world');
  return [...sources].map(([character_id, source]) => ({ character_id, source }));
}

function diffRoster(local: readonly RosterEntry[], remote: readonly RosterEntry[]) {
  const has = (entries: readonly RosterEntry[], { character_id, source }: RosterEntry) =>
    entries.some((other) => other.character_id === character_id && other.source === source);
  const localIds = new Set(local.map(({ character_id }) => character_id));
  return {
    toUpsert: local.filter((entry) => !has(remote, entry)),
    toDelete: remote.map(({ character_id }) => character_id).filter((id) => !localIds.has(id)),
  };
}

let running: Promise<void> | undefined;
let mustRunAgain = false;

/** Makes the account's list in the cloud match the open profile. Never rejects. */
export function syncLibraryRoster(reason: string): Promise<void> {
  if (running) mustRunAgain = true;
  running ??= run(reason).finally(() => {
    running = undefined;
  });
  return running;
}

async function run(reason: string): Promise<void> {
  do {
    mustRunAgain = false;
    await pass(reason).catch((error: Error) =>
      logger.warn(`librarySync(${reason}) threw: ${error.message}`),
    );
  } while (mustRunAgain);
}

async function pass(reason: string): Promise<void> {
  const scope = getActiveScope();
  const session = accountOf(scope) && (await currentSession());
  if (!session || session.userId !== scope || !isProfileOpen(scope)) return;
  const local = rosterFromConfig(await loadConfig());
  // Unreadable settings list nobody, and would empty the list in the cloud.
  if (fileTroubles().includes(configPathOf(scope))) return;

  const client = await getAuthedClient(session.accessToken);
  const table = () => client.from('character_library');
  const { data, error } = await withTimeout('roster', (signal) =>
    table().select('character_id, source').eq('user_id', scope).abortSignal(signal),
  );
  if (error) {
    logger.warn(`librarySync(${reason}) read failed: ${error.message}`);
    return;
  }
  const { toUpsert, toDelete } = diffRoster(local, data);
  if (toUpsert.length > 0) {
    const rows = toUpsert.map((entry) => ({ user_id: scope, ...entry }));
    const { error } = await withTimeout('roster upsert', (signal) =>
      table().upsert(rows, { onConflict: 'user_id,character_id' }).abortSignal(signal),
    );
    if (error) logger.warn(`librarySync(${reason}) upsert failed: ${error.message}`);
  }
  if (toDelete.length > 0) {
    const { error } = await withTimeout('roster delete', (signal) =>
      table().delete().eq('user_id', scope).in('character_id', toDelete).abortSignal(signal),
    );
    if (error) logger.warn(`librarySync(${reason}) delete failed: ${error.message}`);
  }
}
