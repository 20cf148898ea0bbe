/** Where a text came from: a file, the user's typing, or several texts made into one. */
export type KnowledgeSource = 'upload' | 'text' | 'compacted';

/** One of the texts that a companion was given to know. */
export interface KnowledgeEntryMeta {
  id: string;
  title: string;
  bytes: number;
  /** ISO time. */
  added: string;
  source: KnowledgeSource;
}

export interface KnowledgeEntry {
  meta: KnowledgeEntryMeta;
  content: string;
}

/** What the user may change of a text. */
export interface KnowledgePatch {
  title?: string;
  content?: string;
}
