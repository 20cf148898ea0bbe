import { existsSync } from 'node:fs';
import type { Character } from '#shared/character';
import { onAuthStateChanged, signedInUserId } from '../../hosted/authState';
import { serviceTime } from '../../hosted/serviceClock';
import { pathsOf } from '../../profile/paths';
import { accountOf, getActiveScope } from '../../profile/scope';
import { logger } from '../../service/log';
import { mayWorkLater } from '../../service/reach';
import { withFileLock } from '../../storage/fileLock';
import { readWhileLocked } from '../characterFile';
import { patchCharacter, removeCharacter } from '../characters';
import { lockSharing, publishWith } from '../world/publishing';
import { deleteStorageObjects, enqueueStorageOrphans } from './characterImages';
import {
  deleteCharacterRow,
  downloadCharacter,
  isUploadedAgain,
  upsertCharacter,
} from './characterRows';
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
/** The pause after each failure. The attempt after the last pause is the final one. */
const BACKOFF_MS = [5 * SECOND, 30 * SECOND, 5 * MINUTE, 30 * MINUTE, 30 * MINUTE];
const MAX_ATTEMPTS = BACKOFF_MS.length + 1;
const GATE_BLOCKED_BACKOFF_MS = 30 * SECOND;
/** The longest pause while the cloud or the queue can't be read or the terms aren't accepted. */
const LONGEST_BLOCKED_MS = 2 * MINUTE;
/** The service has given up or finished a delayed upload by then. */
const LATE_UPLOAD_MS = 2 * MINUTE;
const LONGEST_WAIT_MS = Math.max(...BACKOFF_MS);

let lastPass: Promise<unknown> = Promise.resolve();
let alarm: NodeJS.Timeout | undefined;
let blockedMs = GATE_BLOCKED_BACKOFF_MS;
/** The outcome of the last operation, while a full disk keeps it from being stored. */
let unstored: { operation: Operation; rest?: Operation } | undefined;

/** Starts to upload the changes of the open profile, first those of earlier runs. */
export function startSync(): void {
  subscribeStatusChange(wake);
  onAuthStateChanged(wake);
  wake();
}

const wake = () => void processNext().catch(() => {});

/** Runs the next due operation, if there is one. Every change of the queue calls this again. */
export function processNext(): Promise<void> {
  const pass = lastPass.then(runPass);
  lastPass = pass.catch((error: Error) => {
    logger.warn(`sync-queue: ${error.message}`);
    // Another program may have the queue's file open, or the disk is full.
    setAlarm(LONGEST_BLOCKED_MS);
  });
  return pass;
}

async function runPass(): Promise<void> {
  clearTimeout(alarm);
  const scope = getActiveScope();
  const account = accountOf(scope);
  // During a change of accounts, the open profile belongs to the previous account.
  if (!account || signedInUserId() !== account) return;
  const next = soonest(await readQueue(scope));
  if (!next) return;
  if (next.wait > 0) return setAlarm(next.wait);
  const { operation } = next;
  if (unstored && isSame(operation, unstored.operation)) return storeOutcome(scope, unstored);

  const writer = await writerFor(account);
  const failure = writer ? await attempt(operation, writer) : undefined;
  // Missing connections and server errors don't count as attempts, even for days.
  if (!writer || mayWorkLater(failure)) {
    const nextAttemptAt = inFuture(GATE_BLOCKED_BACKOFF_MS);
    await replace(scope, operation, { ...operation, nextAttemptAt }, { quietly: true });
    setAlarm(blockedMs);
    blockedMs = Math.min(2 * blockedMs, LONGEST_BLOCKED_MS);
    return;
  }
  blockedMs = GATE_BLOCKED_BACKOFF_MS;
  const rest = failure ? afterFailure(operation, failure.message) : secondDeletion(operation);
  await storeOutcome(scope, { operation, rest });
}

async function storeOutcome(scope: string, outcome: NonNullable<typeof unstored>): Promise<void> {
  unstored = outcome;
  await replace(scope, outcome.operation, outcome.rest);
  unstored = undefined;
}

/**
 * Returns another deletion for a companion without a `public_id`: the service may still be working
 * on her upload.
 */
function secondDeletion(operation: Operation): Operation | undefined {
  if (operation.kind !== 'delete' || operation.publicId || operation.isSecond) return undefined;
  return { ...operation, attempts: 0, isSecond: true, nextAttemptAt: inFuture(LATE_UPLOAD_MS) };
}

/** Runs an operation, and returns its error if it fails. */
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

/**
 * Returns the operation that is due first. Those of one companion keep their order, even after a
 * failure.
 */
function soonest(queue: readonly Operation[]) {
  const seen = new Set<string>();
  return queue
    .filter(({ uuid }) => !seen.has(uuid) && seen.add(uuid))
    .filter(({ failedAt }) => !failedAt)
    .map((operation) => ({ operation, wait: waitOf(operation) }))
    .sort((a, b) => a.wait - b.wait)[0];
}

/**
 * Returns the time until an operation is due. It is negative for overdue ones, so that the oldest
 * comes first.
 */
function waitOf({ nextAttemptAt }: Operation): number {
  const wait = Date.parse(nextAttemptAt) - Date.now();
  // A time this far ahead was set by a wrong clock.
  return wait <= LONGEST_WAIT_MS ? wait : 0;
}

const isSame = (a: Operation, b: Operation): boolean =>
  a.uuid === b.uuid && a.kind === b.kind && a.queuedAt === b.queuedAt;

/**
 * Replaces an operation with `next`, or removes it. Does nothing if a newer one has replaced it.
 */
const replace = (
  scope: string,
  operation: Operation,
  next?: Operation,
  options?: { quietly: boolean },
) =>
  changeQueue(
    scope,
    (queue) => {
      const at = queue.findIndex((queued) => isSame(queued, operation));
      return at < 0 ? queue : queue.toSpliced(at, 1, ...(next ? [next] : []));
    },
    options,
  );

function afterFailure(operation: Operation, lastError: string): Operation {
  const attempts = operation.attempts + 1;
  const backoff = BACKOFF_MS[attempts - 1];
  const next = backoff ? { nextAttemptAt: inFuture(backoff) } : { failedAt: inFuture(0) };
  return { ...operation, attempts, lastError, ...next };
}

async function upload(operation: Upsert, writer: Writer): Promise<void> {
  const { uuid, attempts, becomes } = operation;
  const path = pathsOf(writer.account).characterPath(uuid);
  // Take the file's lock, because a change is queued before it is written.
  const stored = await withFileLock(path, () => readWhileLocked(path));
  if (stored && isForeignOwned(stored, writer.account)) return;
  // She has left this profile since, or came back from the cloud.
  if (becomes === 'private' && stored?.shared !== false) await withdraw(operation, writer);
  if (!stored) return;
  const changedAt = allChangedAt(operation);
  const character = changedAt ? withAllChanged(stored, changedAt, becomes !== undefined) : stored;
  if (becomes === 'public') return publishWaiting(character, writer);
  const { imageFailure } = await uploadCompanion(character, writer);
  // After the last attempt, she counts as uploaded even without her images.
  if (imageFailure && attempts + 1 < MAX_ATTEMPTS) throw new Error(imageFailure.message);
}

/** Makes a companion private in the cloud, unless the user has published her again since. */
async function withdraw(operation: Upsert, { account, client }: Writer): Promise<void> {
  const { uuid, chosenAt = operation.queuedAt } = operation;
  const inCloud = await downloadCharacter(uuid, { retry: false });
  if (!inCloud?.shared || isForeignOwned(inCloud, account)) return;
  const shared = new Date(timeOf(chosenAt)).toISOString();
  const hide = (it: Character): Character => ({
    ...it,
    shared: false,
    edited_at: { ...it.edited_at, shared },
  });
  const changed = await upsertCharacter(hide(inCloud), account, { client });
  if (changed?.shared) return;
  await patchCharacter(uuid, hide, { scope: account, onlyHere: true });
  showArrival(uuid, account);
}

/** Returns the time when an operation was queued, by the service's clock. */
const timeOf = (queuedAt: string) => Date.parse(queuedAt) + serviceTime() - Date.now();

const publishWaiting = (character: Character, writer: Writer) =>
  lockSharing(character.id, writer.account, async () => {
    const { id } = character;
    // The user may have made her private again.
    if ((await getStatus(writer.account)).becoming[id] !== 'public') return;
    await publishWith(character, writer);
    showArrival(id, writer.account);
  });

async function remove(
  { uuid, storagePaths, publicId, queuedAt }: Extract<Operation, { kind: 'delete' }>,
  { account, client }: Writer,
): Promise<void> {
  await removeLeftover(uuid, account);
  // The connection may have broken during an earlier try. Her user may then have uploaded the
  // companion again from another computer.
  const since = timeOf(queuedAt);
  if (publicId && (await isUploadedAgain({ id: uuid, publicId, since }, client))) return;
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

/** Deletes a companion's file if a crash has prevented that. Her deletion is queued before. */
async function removeLeftover(id: string, scope: string): Promise<void> {
  const { characterPath, indexPath } = pathsOf(scope);
  const queue = await readQueue(scope);
  const isBack = queue.some(({ uuid, kind }) => uuid === id && kind === 'upsert');
  if (isBack || !existsSync(characterPath(id))) return;
  await removeCharacter(characterPath(id), indexPath());
  showArrival(id, scope);
}

/** Retries a companion's next operation now, even if it had finally failed. */
export async function retry(uuid: string): Promise<void> {
  const scope = getActiveScope();
  const operation = (await readQueue(scope)).find((queued) => queued.uuid === uuid);
  if (!operation) return;
  await replace(scope, operation, restarted(operation));
  await processNext();
}

/**
 * Retries the whole queue now. Its pauses were for the connection or the sign-in of an earlier time.
 */
export async function resume(): Promise<void> {
  await changeQueue(getActiveScope(), (queue) => (queue.length > 0 ? queue.map(restarted) : queue));
  await processNext();
}

function restarted({ failedAt, lastError, ...operation }: Operation): Operation {
  return { ...operation, attempts: 0, nextAttemptAt: inFuture(0) };
}
