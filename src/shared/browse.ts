/** How the browser of shared companions can be sorted. */
const BROWSE_SORTS = ['popular', 'recent', 'alpha'] as const;
export type BrowseSort = (typeof BROWSE_SORTS)[number];

export const DEFAULT_BROWSE_SORT: BrowseSort = 'popular';
