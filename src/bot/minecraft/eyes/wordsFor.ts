import { HEIGHT, type Seen, WIDTH } from './picture';

const LARGE = 0.012;
const MAX_THINGS = 8;
/** A distant figure covers only a few pixels. */
const MIN_PIXELS = 3;

const sideOf = ({ right, pixels }: Seen) => {
  const middle = right / pixels;
  if (middle < 0.36) return 'on the left';
  return middle > 0.64 ? 'on the right' : 'in the middle';
};

const farness = ({ nearest }: Seen) =>
  nearest < 2 ? 'close by' : `${Math.round(nearest)} steps away`;

/**
 * Lists what is in a picture. Models without images depend on it, and others can't mistake a cow for
 * a pig.
 */
export function wordsFor(seen: readonly Seen[]): string {
  const things = seen.filter(({ isFigure, pixels }) =>
    isFigure ? pixels >= MIN_PIXELS : pixels > WIDTH * HEIGHT * LARGE,
  );
  const descriptions = things
    .sort((a, b) => Number(b.isFigure) - Number(a.isFigure) || b.pixels - a.pixels)
    .slice(0, MAX_THINGS)
    .map((thing) => `${thing.name} ${sideOf(thing)}, ${farness(thing)}`);
  return descriptions.join('; ') || 'nothing but sky';
}
