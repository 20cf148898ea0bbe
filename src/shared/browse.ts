/** The sort orders for shared companions. */
export const BROWSE_SORTS = ['popular', 'recent', 'alpha'] as const;
export type BrowseSort = (typeof BROWSE_SORTS)[number];

export const DEFAULT_BROWSE_SORT: BrowseSort = 'popular';

export interface BrowseQuery {
  query: string;
  limit: number;
  offset: number;
  sort?: BrowseSort;
}

/** A companion that somebody shares. */
export interface BrowseEntry {
  id: string;
  name: string;
  personaSnippet: string;
  /** "by" and the creator's name. */
  creatorLabel: string;
  publicId: string | null;
  portraitUrl: string | null;
  thumbUrl: string | null;
  skinUrl: string | null;
  updatedAt: string;
  inMyLibrary: boolean;
  /** How many users have added the companion; `null` if unknown. */
  addCount: number | null;
}

export interface BrowsePage {
  entries: BrowseEntry[];
  hasMore: boolean;
  /** Whether the entries are in the requested order. */
  sorted: boolean;
  failure?: 'rpc_failed';
}

/** Additional facts for a companion's page; `null` if unknown. */
export interface CharacterOverview {
  creatorName: string | null;
  addCount: number | null;
  sampleVoiceId: string | null;
}
