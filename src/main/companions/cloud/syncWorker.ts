import type { Character } from '#shared/character';
import { onAuthStateChanged, signedInUserId } from '../../hosted/authState';
import { pathsOf } from '../../profile/paths';
import { accountOf, getActiveScope } from '../../profile/scope';
import { logger } from '../../service/log';
import { mayWorkLater } from '../../service/reach';
import { withFileLock } from '../../storage/fileLock';
import { readInTurn } from '../characterFile';
import { inSharingTurn, publishWith } from '../world/publishing';
import { deleteStorageObjects, enqueueStorageOrphans } from './characterImages';
import { deleteCharacterRow } from './characterRows';
import { showArrival } from './localCopies';
import { withAllChanged } from './parts';
import {
  allChangedAt,
  changeQueue,
  getStatus,
  isForeignOwned,
  type Operation,
  readQueue,
  subscribeStatusChange,
  type Upsert,
} from './syncQueue';
import { uploadCompanion, type Writer, writerFor } from './upload';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
/** How long an operation waits after each failure; the next one is its last. */
const BACKOFF_MS = [5 * SECOND, 30 * SECOND, 5 * MINUTE, 30 * MINUTE, 30 * MINUTE];
const MAX_ATTEMPTS = BACKOFF_MS.length + 1;
const GATE_BLOCKED_BACKOFF_MS = 30 * SECOND;
/** Without an answer, or before the terms are accepted, looking again grows rarer. */
const LONGEST_BLOCKED_MS = 2 * MINUTE;
const LONGEST_WAIT_MS = Math.max(...BACKOFF_MS);

let lastPass: Promise<unknown> = Promise.resolve();
let alarm: NodeJS.Timeout | undefined;
let blockedMs = GATE_BLOCKED_BACKOFF_MS;

/** From now on the cloud follows the open profile, beginning with what earlier runs left. */
export function startSync(): void {
  subscribeStatusChange(wake);
  onAuthStateChanged(wake);
  wake();
}

const wake = () => void processNext().catch(() => {});

/** Does what is due next, if anything is. Each change of the queue asks for it again. */
export function processNext(): Promise<void> {
  const pass = lastPass.then(runPass);
  lastPass = pass.catch((error: Error) => logger.warn(`sync-queue: ${error.message}`));
  return pass;
}

async function runPass(): Promise<void> {
  clearTimeout(alarm);
  const scope = getActiveScope();
  const account = accountOf(scope);
  // During a switch of accounts the open profile isn't that of whoever is signed in.
  if (!account || signedInUserId() !== account) return;
  const next = soonest(await readQueue(scope));
  if (!next) return;
  if (next.wait > 0) return setAlarm(next.wait);
  const { operation } = next;

  const writer = await writerFor(account);
  const failure = writer ? await attempt(operation, writer) : undefined;
  // A day without a connection, or with a service in trouble, is no reason to give up.
  if (!writer || mayWorkLater(failure)) {
    const nextAttemptAt = inFuture(GATE_BLOCKED_BACKOFF_MS);
    await replace(scope, operation, { ...operation, nextAttemptAt }, { quietly: true });
    setAlarm(blockedMs);
    blockedMs = Math.min(2 * blockedMs, LONGEST_BLOCKED_MS);
    return;
  }
  blockedMs = GATE_BLOCKED_BACKOFF_MS;
  await replace(scope, operation, failure && afterFailure(operation, failure.message));
}

/** What went wrong, if anything did. */
async function attempt(operation: Operation, writer: Writer): Promise<Error | undefined> {
  try {
    if (operation.kind === 'upsert') await upload(operation, writer);
    else await remove(operation, writer);
    return undefined;
  } catch (error) {
    return error as Error;
  }
}

function setAlarm(ms: number): void {
  alarm = setTimeout(wake, ms);
  alarm.unref();
}

const inFuture = (ms: number) => new Date(Date.now() + ms).toISOString();

/** What is due first. The operations of one companion keep their order, whatever became of one. */
function soonest(queue: readonly Operation[]) {
  const seen = new Set<string>();
  return queue
    .filter(({ uuid }) => !seen.has(uuid) && seen.add(uuid))
    .filter(({ failedAt }) => !failedAt)
    .map((operation) => ({ operation, wait: waitOf(operation) }))
    .sort((a, b) => a.wait - b.wait)[0];
}

/** Less than nothing for what is overdue, so that each gets its turn. */
function waitOf({ nextAttemptAt }: Operation): number {
  const wait = Date.parse(nextAttemptAt) - Date.now();
  // A time so far ahead is that of a clock that was wrong.
  return wait <= LONGEST_WAIT_MS ? wait : 0;
}

/** Puts `next` in place of an operation, or nothing, unless a newer one has taken its place. */
const replace = (
  scope: string,
  { uuid, kind, queuedAt }: Operation,
  next?: Operation,
  options?: { quietly: boolean },
) =>
  changeQueue(
    scope,
    (queue) => {
      const at = queue.findIndex(
        (waits) => waits.uuid === uuid && waits.kind === kind && waits.queuedAt === queuedAt,
      );
      return at < 0 ? queue : queue.toSpliced(at, 1, ...(next ? [next] : []));
    },
    options,
  );

function afterFailure(operation: Operation, lastError: string): Operation {
  const attempts = operation.attempts + 1;
  const backoff = BACKOFF_MS[attempts - 1];
  const when = backoff ? { nextAttemptAt: inFuture(backoff) } : { failedAt: inFuture(0) };
  return { ...operation, attempts, lastError, ...when };
}

async function upload(operation: Upsert, writer: Writer): Promise<void> {
  const { uuid, attempts, becomes } = operation;
  const path = pathsOf(writer.account).characterPath(uuid);
  // In the file's turn: who saves her queues this before she is written.
  const stored = await withFileLock(path, () => readInTurn(path));
  if (!stored || isForeignOwned(stored, writer.account)) return;
  const changedAt = allChangedAt(operation);
  const character = changedAt ? withAllChanged(stored, changedAt, becomes !== undefined) : stored;
  if (becomes === 'public') return publishWaiting(character, writer);
  const { imageFailure } = await uploadCompanion(character, writer);
  // In the end she counts as uploaded without her images too.
  if (imageFailure && attempts + 1 < MAX_ATTEMPTS) throw new Error(imageFailure.message);
}

const publishWaiting = (character: Character, writer: Writer) =>
  inSharingTurn(character.id, writer.account, async () => {
    const { id } = character;
    // Her user may want her private by now.
    if ((await getStatus(writer.account)).becoming[id] !== 'public') return;
    await publishWith(character, writer);
    showArrival(id, writer.account);
  });

async function remove(
  { uuid, storagePaths }: Extract<Operation, { kind: 'delete' }>,
  { account, client }: Writer,
): Promise<void> {
  const portraits = storagePaths.filter(({ bucket }) => bucket === 'portraits');
  await enqueueStorageOrphans(
    account,
    portraits.map(({ name }) => name),
    client,
  ).catch((error: Error) =>
    logger.warn(`deletion_queue insert failed for ${uuid}: ${error.message}`),
  );
  await deleteCharacterRow(uuid, client);
  await deleteStorageObjects(storagePaths, client);
}

/** Tries a companion's next operation again at once, also one that was given up. */
export async function retry(uuid: string): Promise<void> {
  const scope = getActiveScope();
  const operation = (await readQueue(scope)).find((waits) => waits.uuid === uuid);
  if (!operation) return;
  await replace(scope, operation, anew(operation));
  await processNext();
}

/** Goes on with what earlier runs left, and gives what they gave up another chance. */
export async function resume(): Promise<void> {
  await changeQueue(getActiveScope(), (queue) =>
    queue.some(({ failedAt }) => failedAt)
      ? queue.map((waits) => (waits.failedAt ? anew(waits) : waits))
      : queue,
  );
  await processNext();
}

function anew({ failedAt, lastError, ...operation }: Operation): Operation {
  return { ...operation, attempts: 0, nextAttemptAt: inFuture(0) };
}
