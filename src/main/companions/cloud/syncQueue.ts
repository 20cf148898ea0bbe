import { z } from 'zod';
import type { Visibility } from '#shared/account';
import type { Character } from '#shared/character';
import { IdSchema } from '#shared/ipc/arguments';
import { pathsOf } from '../../profile/paths';
import { accountOf, getActiveScope } from '../../profile/scope';
import { Listeners } from '../../service/listeners';
import { logger } from '../../service/log';
import { withFileLock } from '../../storage/fileLock';
import { readIfThere, writeJson } from '../../storage/files';

/** Where a stored object is: its bucket, and its path in there. */
const StoredObjectSchema = z.object({ bucket: z.string(), name: z.string() });
export type StoredObject = z.infer<typeof StoredObjectSchema>;

const VisibilitySchema: z.ZodType<Visibility> = z.enum(['public', 'private']);

const common = {
  uuid: IdSchema,
  /** Also tells operations of one companion apart. */
  queuedAt: z.string(),
  attempts: z.int().min(0),
  nextAttemptAt: z.string(),
  failedAt: z.string().optional(),
  lastError: z.string().optional(),
};
const OperationSchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('upsert'),
    becomes: VisibilitySchema.optional(),
    /** When an older version changed parts that it didn't note, or `null`. That version leaves it out. */
    allChangedAt: z.string().nullish(),
    ...common,
  }),
  z.object({ kind: z.literal('delete'), storagePaths: z.array(StoredObjectSchema), ...common }),
]);
export type Operation = z.infer<typeof OperationSchema>;
export type Upsert = Extract<Operation, { kind: 'upsert' }>;

/** Returns when all parts count as changed, or `null` if each has a time of its own. */
export const allChangedAt = ({ allChangedAt, queuedAt }: Upsert): string | null =>
  allChangedAt === undefined ? queuedAt : allChangedAt;

/** Whoever is to be public is just being published; only if that fails does it wait here. */
const PUBLISHING_MS = 30_000;

const changed = new Listeners<void>('sync status');

/** `listener` is called after each change of what waits; the returned function ends that. */
export const subscribeStatusChange = (listener: () => void) => changed.add(listener);

/** What a profile still has to tell the cloud, oldest first. */
export function readQueue(scope = getActiveScope()): Promise<Operation[]> {
  const path = pathsOf(scope).syncQueuePath();
  return withFileLock(path, () => load(path));
}

async function load(path: string): Promise<Operation[]> {
  const text = await readIfThere(path);
  if (text === undefined) return [];
  let stored: unknown;
  try {
    stored = JSON.parse(text);
  } catch {
    logger.warn('sync-queue.json corrupt — resetting');
    return [];
  }
  if (!Array.isArray(stored)) {
    logger.warn('sync-queue.json not an array — resetting');
    return [];
  }
  return stored.flatMap((element) => OperationSchema.safeParse(element).data ?? []);
}

/** Stores what `change` makes of the queue; the same list back means that nothing changes. */
export async function changeQueue(
  scope: string,
  change: (queue: Operation[]) => Operation[],
  { quietly = false } = {},
): Promise<void> {
  const path = pathsOf(scope).syncQueuePath();
  const written = await withFileLock(path, async () => {
    const queue = await load(path);
    const next = change(queue);
    if (next === queue) return false;
    await writeJson(path, next);
    return true;
  });
  if (written && !quietly) changed.notify();
}

/** Whether a companion belongs to somebody else than the profile's user. */
export const isForeignOwned = ({ owner }: Pick<Character, 'owner'>, scope: string): boolean =>
  Boolean(owner) && owner?.toLowerCase() !== accountOf(scope);

/**
 * Has the changes of a companion uploaded. Nothing of a profile without an account is. `becomes` is
 * what she is to be for others then; null if nothing of the kind waits any more.
 */
export async function enqueueUpsert(
  character: Pick<Character, 'id' | 'owner'>,
  scope = getActiveScope(),
  becomes?: Visibility | null,
): Promise<void> {
  if (!accountOf(scope)) return;
  const { id: uuid } = character;
  const isForeign = isForeignOwned(character, scope);
  await changeQueue(scope, (queue) => {
    const isReplaced = (waits: Operation): waits is Upsert =>
      waits.uuid === uuid && waits.kind === 'upsert';
    const rest = queue.filter((waits) => !isReplaced(waits));
    if (isForeign) return rest.length < queue.length ? rest : queue;
    const before = queue.find(isReplaced);
    const wish = becomes === undefined ? before?.becomes : becomes;
    const next: Upsert = {
      kind: 'upsert',
      uuid,
      ...(wish && { becomes: wish }),
      allChangedAt: before ? allChangedAt(before) : null,
      ...due(queue, wish === 'public' ? PUBLISHING_MS : 0),
    };
    return [...rest, next];
  });
}

/** Has a companion and her stored objects deleted from the cloud. */
export const enqueueDelete = (
  uuid: string,
  storagePaths: StoredObject[],
  scope = getActiveScope(),
): Promise<void> =>
  changeQueue(scope, (queue) => [
    ...queue.filter((waits) => waits.uuid !== uuid),
    { kind: 'delete', uuid, storagePaths, ...due(queue) },
  ]);

/** A new operation's times. No two of a queue are queued at the same one. */
function due(queue: readonly Operation[], delay = 0) {
  const taken = new Set(queue.map(({ queuedAt }) => queuedAt));
  const now = new Date();
  while (taken.has(now.toISOString())) now.setMilliseconds(now.getMilliseconds() + 1);
  const nextAttemptAt = new Date(now.getTime() + delay).toISOString();
  return { queuedAt: now.toISOString(), attempts: 0, nextAttemptAt };
}

export const dropOpsForUuid = (uuid: string, scope = getActiveScope()): Promise<void> =>
  changeQueue(scope, (queue) =>
    queue.some((waits) => waits.uuid === uuid)
      ? queue.filter((waits) => waits.uuid !== uuid)
      : queue,
  );

/** What waits, and what was given up, by companion too. */
export async function getStatus(scope = getActiveScope()) {
  const queue = await readQueue(scope);
  const failed = queue.filter(({ failedAt }) => failedAt);
  const pendingByUuid: Record<string, 'syncing' | 'failed'> = {};
  for (const { uuid } of queue) pendingByUuid[uuid] = 'syncing';
  for (const { uuid } of failed) pendingByUuid[uuid] = 'failed';
  const becoming: Record<string, Visibility> = {};
  for (const waits of queue) {
    if (waits.kind === 'upsert' && waits.becomes) becoming[waits.uuid] = waits.becomes;
  }
  return { pending: queue.length - failed.length, failed, pendingByUuid, becoming };
}
