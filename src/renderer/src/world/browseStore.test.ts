import { beforeEach, expect, test, vi } from 'vitest';
import type { BrowseEntry, BrowsePage } from '#shared/browse';
import { testKez } from '../link/testKez';
import { loadMore, prefetch, retry, setQuery, setSort, useBrowseStore } from './browseStore';

vi.mock('../link/kez', () => import('../link/testKez'));

const kez = testKez();
const entry = (name: string): BrowseEntry => ({
  id: name,
  name,
  personaSnippet: '',
  creatorLabel: 'by Marta',
  publicId: null,
  portraitUrl: null,
  thumbUrl: null,
  skinUrl: null,
  updatedAt: '',
  inMyLibrary: false,
  addCount: null,
});
const page = (names: string, more: Partial<BrowsePage> = {}): BrowsePage => ({
  entries: names.split(' ').filter(Boolean).map(entry),
  hasMore: true,
  sorted: true,
  ...more,
});
const shown = () => useBrowseStore.getState().entries.map(({ name }) => name);
const asked = () => kez.browseList.mock.calls.map(([{ query, offset }]) => [query, offset]);

beforeEach(() => {
  kez.push('onScopeChanged', { scope: 'local' } as never);
  kez.browseList.mockReset();
});

test('loads one page after another until the last', async () => {
  kez.browseList.mockResolvedValueOnce(page('Ada Ben'));
  kez.browseList.mockResolvedValueOnce(page('Cleo', { hasMore: false, sorted: false }));
  prefetch();
  loadMore();
  await vi.waitFor(() => expect(shown()).toEqual(['Ada', 'Ben']));
  loadMore();
  await vi.waitFor(() => expect(shown()).toEqual(['Ada', 'Ben', 'Cleo']));
  loadMore();
  expect(asked()).toEqual([
    ['', 0],
    ['', 2],
  ]);
  expect(useBrowseStore.getState().sorted).toBe(false);
});

test('a page that fails keeps the list, and can be loaded again', async () => {
  kez.browseList.mockResolvedValueOnce(page('Ada'));
  prefetch();
  await vi.waitFor(() => expect(shown()).toEqual(['Ada']));
  const failed = { hasMore: false, failure: 'rpc_failed' } as const;
  for (const answer of [async () => page('', failed), () => Promise.reject(new Error('gone'))]) {
    kez.browseList.mockImplementationOnce(answer);
    retry();
    await vi.waitFor(() => expect(useBrowseStore.getState().failure).toBeTruthy());
    loadMore();
  }
  expect(kez.browseList).toHaveBeenCalledTimes(3);
  kez.browseList.mockResolvedValueOnce(page('Ben'));
  retry();
  await vi.waitFor(() => expect(shown()).toEqual(['Ada', 'Ben']));
});

test('only the newest search changes the list', async () => {
  vi.useFakeTimers();
  const slow = async () => {
    await new Promise((resolve) => setTimeout(resolve, 5000));
    return page('Ada');
  };
  kez.browseList.mockImplementationOnce(slow).mockResolvedValue(page('Mira'));
  prefetch();
  for (const query of ['m', 'mi', 'mir']) setQuery(query);
  await vi.runAllTimersAsync();
  expect(shown()).toEqual(['Mira']);
  setSort('popular');
  setSort('alpha');
  await vi.runAllTimersAsync();
  expect(asked()).toEqual([
    ['', 0],
    ['mir', 0],
    ['mir', 0],
  ]);
  vi.useRealTimers();
});
