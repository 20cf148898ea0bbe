import { useState } from 'react';
import type { KnowledgeEntryMeta } from '#shared/knowledge';
import { kez } from '../../link/kez';

export interface Knowledge {
  /** Undefined until they are known. */
  entries: readonly KnowledgeEntryMeta[] | undefined;
  /** Reads them anew; what failed leaves them as they are. */
  load: () => Promise<void>;
}

/** The texts that a companion was given to know. */
export function useKnowledge(companionId: string): Knowledge {
  const [entries, setEntries] = useState<Knowledge['entries']>();
  return { entries, load: async () => setEntries(await kez.knowledgeList(companionId)) };
}
