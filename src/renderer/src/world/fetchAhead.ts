import type { BrowseEntry } from '#shared/browse';
import { kez } from '../link/kez';

const asked = new Set<string>();

/** Has somebody's page ready before it is opened. */
export async function fetchAhead({ id, inMyLibrary }: BrowseEntry): Promise<void> {
  if (inMyLibrary || asked.has(id)) return;
  asked.add(id);
  // The next one who stays here tries again.
  await kez.charsOpenPrepare(id).catch(() => asked.delete(id));
}
