import { onProfileEnd } from '../../link/profileStore';

/** An editor's unsaved draft after its page was left. */
interface KeptDraft {
  draft: unknown;
  /** The companion was removed or the profile closed, so drafts may no longer be kept or saved. */
  ended: boolean;
}

const kept = new Map<string, KeptDraft>();

/** Returns the object in which an editor keeps its draft. */
export function keptDraft(companionId: string, section: string): KeptDraft {
  const key = `${companionId}:${section}`;
  const found = kept.get(key) ?? { draft: null, ended: false };
  kept.set(key, found);
  return found;
}

/** Drops the drafts of a removed companion. */
export const forgetEditDrafts = (companionId: string) => end(`${companionId}:`);

function end(prefix: string): void {
  for (const [key, entry] of kept) {
    if (!key.startsWith(prefix)) continue;
    entry.ended = true;
    kept.delete(key);
  }
}

onProfileEnd(() => end(''));
