/** How the browser of shared companions can be sorted. */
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
  /** "by" and who made the companion. */
  creatorLabel: string;
  publicId: string | null;
  portraitUrl: string | null;
  thumbUrl: string | null;
  skinUrl: string | null;
  updatedAt: string;
  inMyLibrary: boolean;
  /** How many users added the companion; null when nobody can tell. */
  addCount: number | null;
}

export interface BrowsePage {
  entries: BrowseEntry[];
  hasMore: boolean;
  /** Whether the entries come in the order that was asked for. */
  sorted: boolean;
  failure?: 'rpc_failed';
}

/** What a companion's page tells beside what she is; null where there is nothing to tell. */
export interface CharacterOverview {
  creatorName: string | null;
  addCount: number | null;
  sampleVoiceId: string | null;
}
