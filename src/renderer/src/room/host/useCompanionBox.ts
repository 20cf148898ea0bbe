import { type RefObject, useEffect } from 'react';
import { placeCompanion, useHost } from './hostStore';

const POLL_MS = 250;

/** What can be clicked of her carries this mark. */
const HIT = '[data-kezlink-hit]';

function measure(place: Element | null): void {
  const figure = place?.querySelector(HIT);
  const { x, y, width: w, height: h } = figure?.getBoundingClientRect() ?? new DOMRect();
  const isSeen = w > 0 && h > 0 && figure?.checkVisibility({ visibilityProperty: true });
  placeCompanion(isSeen ? { x, y, w, h } : null);
}

/** Keeps telling where she is, for the clicks on her. */
export function useCompanionBox(place: RefObject<Element | null>): void {
  const isMoving = useHost(({ fps }) => fps > 0);
  // After each drawing too: she may have come, gone or grown.
  useEffect(() => measure(place.current));
  useEffect(() => {
    const look = () => measure(place.current);
    const timer = isMoving ? setInterval(look, POLL_MS) : undefined;
    addEventListener('resize', look);
    return () => {
      clearInterval(timer);
      removeEventListener('resize', look);
    };
  }, [place, isMoving]);
}
