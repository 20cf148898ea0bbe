import { useEffect, useRef, useState } from 'react';
import { BROWSE_SORTS, type BrowseEntry, type BrowseSort } from '#shared/browse';
import { isBuiltIn } from '#shared/builtIns';
import { type Message, msg } from '#shared/i18n/message';
import { MAX_COMPANION_SLOTS } from '#shared/limits';
import { Button } from '../components/Button';
import { Empty } from '../components/Empty';
import { Page } from '../components/Page';
import { SearchField } from '../components/SearchField';
import { Seg } from '../components/Seg';
import { Failure } from '../errors/Failure';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { useRetry } from '../link/network';
import { useDataStore } from '../stores/dataStore';
import { useHomeCompanions } from '../stores/party';
import { BrowseCard, BrowseSkeleton } from './BrowseCard';
import { loadMore, prefetch, retry, setQuery, setSort, useBrowseStore } from './browseStore';
import { useColumns, useKeptPlace } from './gridPlace';
import { useArrival } from './useArrival';
import styles from './WorldScreen.module.css';
import { builtInEntry, mergeWorldEntries } from './worldEntries';

const FIRST_ROWS = 2;

const SORT_LABEL: Record<BrowseSort, Message> = {
  popular: msg('Popular'),
  recent: msg('Newest'),
  alpha: msg('A–Z'),
};

/** The screen with all public and built-in companions. */
export default function WorldScreen() {
  const t = useT();
  const sort = useBrowseStore((state) => state.sort);
  const query = useBrowseStore((state) => state.query);
  const open = Math.max(0, MAX_COMPANION_SLOTS - useHomeCompanions().length);
  return (
    <Page
      wide
      title={t('World')}
      note={
        open ? t('{open}/{max} slots open', { open, max: MAX_COMPANION_SLOTS }) : t('Party full')
      }
      beside={
        <div className={styles.controls}>
          <Seg
            aria-label={t('Sort companions')}
            value={sort}
            options={BROWSE_SORTS.map((value) => ({ value, label: t(SORT_LABEL[value]) }))}
            onChange={setSort}
          />
          <SearchField
            className={styles.search}
            placeholder={t('Search companions…')}
            value={query}
            onChange={setQuery}
          />
        </div>
      }
    >
      <WorldGrid />
    </Page>
  );
}

function WorldGrid() {
  const t = useT();
  const { loading, failure, query, entries } = useBrowseStore();
  const [grid, setGrid] = useState<HTMLElement | null>(null);
  const columns = useColumns(grid);
  useKeptPlace(grid);
  useEffect(prefetch, []);
  useRetry(failure !== null, retry);

  const allEntries = useAllEntries();
  // Wait for the first page: built-in companions would move when it arrives.
  const shown = loading && entries.length === 0 ? [] : allEntries;
  const first = shown.slice(0, columns * FIRST_ROWS);
  const { arrived, onPicture } = useArrival(first);

  if (shown.length === 0 && !loading) {
    if (failure) {
      return <Failure error={failure} fallback={t("Couldn't load World.")} onRetry={retry} />;
    }
    return (
      <Empty className={styles.nobody}>
        {query.trim()
          ? t('Nobody found for "{query}".', { query: query.trim() })
          : t('No public companions yet. Be the first to share one.')}
      </Empty>
    );
  }
  const restOfRow = (columns - (shown.length % columns)) % columns;
  const skeletons = shown.length ? restOfRow + columns : columns * FIRST_ROWS;
  return (
    <>
      <ul ref={setGrid} className={styles.grid} aria-busy={loading}>
        {shown.map((entry, i) => (
          <BrowseCard
            key={entry.id}
            entry={entry}
            isWaiting={!arrived && i < first.length}
            onPicture={() => onPicture(entry.id)}
          />
        ))}
        {loading && [...Array(skeletons).keys()].map((place) => <BrowseSkeleton key={place} />)}
      </ul>
      {failure === null ? (
        <End key={entries.length} />
      ) : (
        <div className={styles.failure} role="alert">
          {t("Couldn't load World. {error}", { error: userFacingError(failure, '') })}
          <Button kind="secondary" size="sm" onClick={retry}>
            {t('Try again')}
          </Button>
        </div>
      )}
    </>
  );
}

/** Loads the next page when it comes near the window. */
function End() {
  const end = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const observer = new IntersectionObserver(([seen]) => seen?.isIntersecting && loadMore());
    if (end.current) observer.observe(end.current);
    return () => observer.disconnect();
  }, []);
  return <div ref={end} className={styles.end} />;
}

function useAllEntries(): BrowseEntry[] {
  useT();
  const characters = useDataStore((state) => state.characters);
  const party = useHomeCompanions();
  const builtIns = characters
    .filter(isBuiltIn)
    .map((companion) => builtInEntry(companion, party.includes(companion)));
  return mergeWorldEntries(builtIns, useBrowseStore());
}
