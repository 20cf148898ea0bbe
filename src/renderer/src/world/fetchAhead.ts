import type { BrowseEntry } from '#shared/browse';
import { kez } from '../link/kez';

const requested = new Set<string>();

/** Prepares a companion's page before it is opened. */
export async function fetchAhead({ id, inMyLibrary }: BrowseEntry): Promise<void> {
  if (inMyLibrary || requested.has(id)) return;
  requested.add(id);
  // If it fails, the next hover tries again.
  await kez.charsOpenPrepare(id).catch(() => requested.delete(id));
}
