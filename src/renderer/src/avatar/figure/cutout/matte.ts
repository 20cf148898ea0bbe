import { closeUpZoom } from './closeUp';
import { type Pixels, smoothStep } from './pixels';
import { silhouetteOf } from './silhouette';
import { vignetteAlpha } from './vignette';

/** The figure must cover this share of the vignette, and no more than this of the rest. */
const LIKELY = { inside: 0.4, outside: 0.6 };
/**
 * How clearly the colours must separate the companion from the wall. From `certain` on, a head
 * without hair is really bald. Below `whole`, the silhouette may lack hair or an eye, as in most
 * photos. Below `useful`, its edges are ragged too.
 */
const CLARITY = { certain: 0.96, whole: 0.82, useful: 0.5 };
/**
 * A head begins where the figure covers this share of the width. With hair, that is usually above
 * `lowest`, a share of the height.
 */
const HEAD_TOP = { width: 0.25, lowest: 0.165 };
/** In a close-up, the figure covers this share of the width at the nose. */
const CLOSE_UP_WIDTH = 0.65;
/** Hair that the upper edge cuts off fades over this share of the height. */
const FADE = 0.08;

/** Returns the visible share of each pixel of a portrait without a plain backdrop. */
export function portraitMatte(picture: Pixels): Float32Array {
  const { width, height } = picture;
  const vignetteFor = (zoom: number) =>
    Float32Array.from({ length: width * height }, (_, pixel) =>
      vignetteAlpha(pixel % width, Math.floor(pixel / width), width, height, zoom),
    );
  const vignette = vignetteFor(1);
  const { figure, clarity } = silhouetteOf(picture);
  const figureShareWhere = (isIncluded: (share: number) => boolean) => {
    const found = figure.filter((_, pixel) => isIncluded(vignette[pixel] ?? 0));
    return found.reduce((sum, share) => sum + share, 0) / Math.max(1, found.length);
  };
  const isLikely =
    figureShareWhere((share) => share > 0.9) >= LIKELY.inside &&
    figureShareWhere((share) => share < 0.1) <= LIKELY.outside;
  const zoom = closeUpZoom(picture);
  const isCloseUp = zoom > 1;
  const likely = isCloseUp ? vignetteFor(zoom) : vignette;
  if (!isLikely || clarity < CLARITY.useful) return likely;
  const mayLackHair = (isCloseUp && isWide(figure, picture)) || lacksHair(figure, picture);
  if (clarity < CLARITY.whole || (clarity < CLARITY.certain && mayLackHair)) {
    // Some wall around the companion looks better than a torn face or a bald head.
    return figure.map((share, pixel) => Math.max(share, likely[pixel] ?? 0));
  }

  const first = Math.ceil(height * 0.03);
  const isCut = figure.subarray(first * width, (first + 1) * width).some((share) => share > 0.5);
  if (!isCut) return figure;
  return figure.map((share, pixel) => {
    const down = Math.floor(pixel / width) / height;
    return share * smoothStep((down - 0.02) / FADE);
  });
}

function isWide(figure: Float32Array, { width, height }: Pixels): boolean {
  const start = Math.floor(height / 2) * width;
  const row = figure.subarray(start, start + width);
  return row.filter((share) => share > 0.5).length >= CLOSE_UP_WIDTH * width;
}

/** Whether the hair seems to be missing, because it reaches the upper edge as walls do. */
function lacksHair(figure: Float32Array, { width, height }: Pixels): boolean {
  const rows = Array.from({ length: Math.ceil(HEAD_TOP.lowest * height) }, (_, row) =>
    figure.subarray(row * width, (row + 1) * width),
  );
  return rows.every((row) => row.filter((share) => share > 0.5).length < HEAD_TOP.width * width);
}
