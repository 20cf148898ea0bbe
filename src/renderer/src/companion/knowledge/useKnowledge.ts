import { useState } from 'react';
import type { KnowledgeEntryMeta } from '#shared/knowledge';
import { kez } from '../../link/kez';

export interface Knowledge {
  /** `undefined` until loaded. */
  entries: readonly KnowledgeEntryMeta[] | undefined;
  /** Loads the texts again. If that fails, rejects and keeps the old ones. */
  load: () => Promise<void>;
}

/** Returns the texts that a companion was given to know. */
export function useKnowledge(companionId: string): Knowledge {
  const [entries, setEntries] = useState<Knowledge['entries']>();
  return { entries, load: async () => setEntries(await kez.knowledgeList(companionId)) };
}
