import { setTimeout as sleep } from 'node:timers/promises';
import { z } from 'zod';
import { storedIds } from '../companions/characters';
import { paths } from '../profile/paths';
import { SCOPE_UUID_RE } from '../profile/scope';
import { record } from '../storage/record';

/** Collects changes for this long, so that typing doesn't cause a write for each letter. */
const PAUSE_MS = 300;

/** Drafts by key, in the form that the page uses. */
type Drafts = Record<string, unknown>;

const DraftsSchema = z.object({ drafts: z.record(z.string(), z.unknown()).catch({}) });
const fileAt = (path: string) => record(() => path, DraftsSchema, { indent: 0 });

/** Returns everything that the user hasn't sent or saved. Deletes drafts about removed companions. */
export async function readDrafts(): Promise<Drafts> {
  const file = fileAt(paths.draftsPath());
  const ids = await storedIds();
  const isHere = ([key]: [string, unknown]) => {
    const [owner = ''] = key.split(':');
    return !SCOPE_UUID_RE.test(owner) || ids.includes(owner);
  };
  const { drafts } = await file.change(({ drafts }) => ({
    drafts: Object.fromEntries(Object.entries(drafts).filter(isHere)),
  }));
  return drafts;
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
