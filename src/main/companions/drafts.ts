import { setTimeout as sleep } from 'node:timers/promises';
import { z } from 'zod';
import { FIRST_RUN_DRAFT } from '#shared/drafts';
import { loadConfig } from '../config/store';
import { paths, pathsOf } from '../profile/paths';
import { getActiveScope, SCOPE_LOCAL, SCOPE_UUID_RE } from '../profile/scope';
import { record } from '../storage/record';
import { storedIds } from './characters';

/** Collects changes for this long, so that typing doesn't cause a write for each letter. */
const PAUSE_MS = 300;

/** Drafts by key, in the form that the page uses. */
type Drafts = Record<string, unknown>;

const DraftsSchema = z.object({ drafts: z.record(z.string(), z.unknown()).catch({}) });
const fileAt = (path: string) => record(() => path, DraftsSchema, { indent: 0 });

const companionOf = (key: string) => key.split(':')[0] ?? '';

/** Returns everything that the user hasn't sent or saved. Deletes drafts about removed companions. */
export async function readDrafts(): Promise<Drafts> {
  const file = fileAt(paths.draftsPath());
  // Wait for the latest write, which may delete a draft.
  await latest?.done.catch(() => {});
  const ids = await storedIds();
  const isHere = ([key]: [string, unknown]) => {
    const id = companionOf(key);
    return !SCOPE_UUID_RE.test(id) || ids.includes(id);
  };
  const { drafts } = await file.change(({ drafts }) => ({
    drafts: Object.fromEntries(Object.entries(drafts).filter(isHere)),
  }));
  return drafts;
}

/** Copies the drafts about a companion to another profile, where she may have another id. */
export async function copyDrafts(
  [id, newId]: readonly [string, string],
  move: { from: string; to: string },
): Promise<void> {
  const { drafts } = await fileAt(pathsOf(move.from).draftsPath()).read();
  const hers = Object.entries(drafts)
    .filter(([key]) => companionOf(key) === id)
    .map(([key, draft]) => [newId + key.slice(id.length), draft]);
  if (hers.length === 0) return;
  await fileAt(pathsOf(move.to).draftsPath()).change(({ drafts }) => ({
    drafts: { ...Object.fromEntries(hers), ...drafts },
  }));
}

/**
 * Moves the draft of an unfinished first run along when the user signs in or out, but never from one
 * account to another. If one of the two profiles is already set up, the first run is over.
 */
export async function bringFirstRun(from = SCOPE_LOCAL): Promise<void> {
  const to = getActiveScope();
  if (from === to) return;
  const source = fileAt(pathsOf(from).draftsPath());
  const draft = (await source.read()).drafts[FIRST_RUN_DRAFT] as { account?: string } | undefined;
  if (!draft) return;
  const account = from === SCOPE_LOCAL ? to : from;
  const configs = await Promise.all([from, to].map((scope) => loadConfig({ scope })));
  const isNew = configs.every(({ preferred_name }) => !preferred_name.trim());
  if (isNew && (draft.account ?? account) === account) {
    await fileAt(pathsOf(to).draftsPath()).change(({ drafts }) => ({
      drafts: { [FIRST_RUN_DRAFT]: { ...draft, account }, ...drafts },
    }));
  }
  await source.change(({ drafts: { [FIRST_RUN_DRAFT]: _, ...drafts } }) => ({ drafts }));
}

interface PendingWrite {
  path: string;
  changes: Drafts;
  done: Promise<void>;
}

let latest: PendingWrite | undefined;

/** Stores a draft after a pause, or deletes it if it is `null`. Resolves once that is done. */
export function keepDraft(key: string, draft: unknown): Promise<void> {
  const path = paths.draftsPath();
  if (latest?.path !== path) latest = beginWrite(path);
  latest.changes[key] = draft;
  return latest.done;
}

function beginWrite(path: string): PendingWrite {
  const changes: Drafts = {};
  const write = async () => {
    if (latest?.changes === changes) latest = undefined;
    await fileAt(path).change(({ drafts }) => ({
      drafts: Object.fromEntries(
        Object.entries({ ...drafts, ...changes }).filter(([, draft]) => draft !== null),
      ),
    }));
  };
  return { path, changes, done: sleep(PAUSE_MS).then(write) };
}
