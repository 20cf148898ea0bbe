import { type RefObject, useEffect } from 'react';
import { placeCompanion, useHost } from './hostStore';

const POLL_MS = 250;

/** Marks the clickable parts of the companion. */
const HIT_SELECTOR = '[data-kezlink-hit]';

function measure(place: Element | null): void {
  const figure = place?.querySelector(HIT_SELECTOR);
  const { x, y, width: w, height: h } = figure?.getBoundingClientRect() ?? new DOMRect();
  const isSeen = w > 0 && h > 0 && figure?.checkVisibility({ visibilityProperty: true });
  placeCompanion(isSeen ? { x, y, w, h } : null);
}

/** Keeps the host informed of the companion's position, for clicks on her. */
export function useCompanionBox(place: RefObject<Element | null>): void {
  const isMoving = useHost(({ fps }) => fps > 0);
  // Runs after every render, because the companion may have appeared, left or grown.
  useEffect(() => measure(place.current));
  useEffect(() => {
    const update = () => measure(place.current);
    const timer = isMoving ? setInterval(update, POLL_MS) : undefined;
    addEventListener('resize', update);
    return () => {
      clearInterval(timer);
      removeEventListener('resize', update);
    };
  }, [place, isMoving]);
}
