import {
  type BrowseEntry,
  type BrowsePage,
  type BrowseSort,
  DEFAULT_BROWSE_SORT,
} from '#shared/browse';
import { kez } from '../link/kez';
import { inProfile, onProfileEnd, profileStore } from '../link/profileStore';
import { takePictureCounts } from './pictureCounts';

const PAGE_SIZE = 24;
const DEBOUNCE_MS = 250;
const QUERY_MAX = 200;

interface BrowseState {
  query: string;
  sort: BrowseSort;
  /** The user has chosen the order. */
  sortChosen: boolean;
  entries: readonly BrowseEntry[];
  pages: number;
  /** All pages were sorted as requested. */
  sorted: boolean;
  /** There are no more pages. */
  exhausted: boolean;
  loading: boolean;
  /** Why the last page couldn't be loaded; `null` if it was. */
  failure: unknown;
  /** The first pictures were shown, so later cards don't wait for each other. */
  arrived: boolean;
}

const EMPTY = {
  entries: [],
  pages: 0,
  sorted: false,
  exhausted: false,
  loading: false,
  failure: null,
  arrived: false,
};

/** The public companions loaded so far. */
export const useBrowseStore = profileStore<BrowseState>({
  query: '',
  sort: DEFAULT_BROWSE_SORT,
  sortChosen: false,
  ...EMPTY,
});
onProfileEnd(() => clearTimeout(typing));
const { getState: get, setState: set } = useBrowseStore;

let typing: ReturnType<typeof setTimeout> | undefined;
/** Counts the lists that were started, so that only the newest is used. */
let listCount = 0;

type Trigger = 'initial' | 'scroll' | 'search' | 'sort' | 'retry';

async function fetchPage(trigger: Trigger): Promise<void> {
  const list = listCount;
  set({ loading: true, failure: null });
  const { query, sort, entries } = get();
  const request = {
    query: query.trim().slice(0, QUERY_MAX),
    limit: PAGE_SIZE,
    offset: entries.length,
    sort,
  };
  const answer = await inProfile(kez.browseList(request)).catch((failure) => ({ failure }));
  if (list !== listCount) return;
  report(trigger, answer);
  if (answer.failure) {
    // The message is for the log, so don't show it to the user.
    const failure = 'entries' in answer ? new Error() : answer.failure;
    return set({ loading: false, failure });
  }
  const page = answer as BrowsePage;
  set((before) => ({
    entries: [...before.entries, ...page.entries],
    pages: before.pages + 1,
    sorted: page.sorted && (before.pages === 0 || before.sorted),
    exhausted: !page.hasMore,
    loading: false,
  }));
}

function startOver(trigger: Trigger): Promise<void> {
  clearTimeout(typing);
  listCount++;
  set(EMPTY);
  return fetchPage(trigger);
}

export function setQuery(query: string): void {
  set({ query });
  clearTimeout(typing);
  typing = setTimeout(startOver, DEBOUNCE_MS, 'search');
}

export function setSort(sort: BrowseSort): void {
  const { sort: previous, query } = get();
  if (sort === previous) return;
  kez.track('world_sort_selected', {
    sort,
    previous,
    is_default: Number(sort === DEFAULT_BROWSE_SORT),
    searching: Number(query !== ''),
  });
  set({ sort, sortChosen: true });
  void startOver('sort');
}

/** Loads the next page, unless there is none or the last one has failed. */
export function loadMore(): void {
  const { loading, exhausted, failure, pages } = get();
  if (!loading && !exhausted && !failure) void fetchPage(pages ? 'scroll' : 'initial');
}

export function retry(): void {
  if (!get().loading) void fetchPage('retry');
}

/** Loads the first page before the screen is opened. */
export function prefetch(): void {
  const { pages, query } = get();
  if (pages === 0 && !query) loadMore();
}

function report(trigger: Trigger, answer: Partial<BrowsePage> & { failure?: unknown }): void {
  const { query, sort, sortChosen, pages } = get();
  const { entries = [], hasMore = false, sorted = false, failure } = answer;
  kez.track('world_page_loaded', {
    trigger,
    page_index: pages,
    batch_size: PAGE_SIZE,
    returned: entries.length,
    has_more: Number(hasMore),
    sort,
    sort_source: sortChosen ? 'chosen' : 'default',
    server_sorted: Number(sorted),
    searching: Number(query !== ''),
    counts_known: Number(entries.some(({ addCount }) => addCount !== null)),
    counts_shown: entries.filter(({ addCount }) => (addCount ?? 0) > 0).length,
    counts_displayed: 0,
    thumbs_offered: entries.filter(({ thumbUrl }) => thumbUrl).length,
    ...takePictureCounts(),
    outcome: failure ? 'error' : 'ok',
    failure_class: failure ? (answer.entries ? 'rpc_failed' : 'ipc_failed') : 'none',
  });
}
