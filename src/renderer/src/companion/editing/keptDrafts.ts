import { onProfileEnd } from '../../link/profileStore';

/** What one editor had unsaved when its page was left. */
interface KeptDraft {
  draft: unknown;
  /** The companion is gone, or her account: nothing may be kept or saved any more. */
  ended: boolean;
}

const kept = new Map<string, KeptDraft>();

/** The place where an editor leaves its draft, and finds it again. */
export function keptDraft(companionId: string, section: string): KeptDraft {
  const key = `${companionId}:${section}`;
  const place = kept.get(key) ?? { draft: null, ended: false };
  kept.set(key, place);
  return place;
}

/** Forgets what is unsaved of a companion that was removed. */
export const forgetEditDrafts = (companionId: string) => end(`${companionId}:`);

function end(prefix: string): void {
  for (const [key, place] of kept) {
    if (!key.startsWith(prefix)) continue;
    place.ended = true;
    kept.delete(key);
  }
}

onProfileEnd(() => end(''));
