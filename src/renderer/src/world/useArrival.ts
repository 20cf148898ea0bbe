import { useEffect, useState } from 'react';
import type { BrowseEntry } from '#shared/browse';
import { useBrowseStore } from './browseStore';

const PATIENCE_MS = 4000;
const arrive = () => useBrowseStore.setState({ arrived: true });

/**
 * Makes the first cards appear together, when all their pictures are loaded or after a time limit.
 */
export function useArrival(first: readonly BrowseEntry[]) {
  const arrived = useBrowseStore((state) => state.arrived);
  const [pictures, setPictures] = useState<ReadonlySet<string>>(new Set());
  const waiting = !arrived && first.length > 0;
  const complete = first.every(({ id }) => pictures.has(id));
  useEffect(() => {
    if (!waiting) return;
    if (complete) return arrive();
    const timer = setTimeout(arrive, PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [waiting, complete]);
  return {
    arrived,
    onPicture: (id: string) => {
      if (!arrived) setPictures((before) => new Set(before).add(id));
    },
  };
}
