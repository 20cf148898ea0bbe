import { isHairMissing } from './hair';
import { type Pixels, smoothStep } from './pixels';
import { silhouetteOf } from './silhouette';
import { vignetteAlpha } from './vignette';

/** She wasn't found unless so much of the vignette is hers, and no more of what is outside. */
const LIKELY = { inside: 0.4, outside: 0.4 };
/** Where the upper edge of a picture cuts hair off, it fades in so many parts of the height. */
const FADE = 0.08;

/** How much of each pixel shows of a portrait whose backdrop isn't plain. */
export function portraitMatte(picture: Pixels): Float32Array {
  const { width, height } = picture;
  const vignette = Float32Array.from({ length: width * height }, (_, pixel) =>
    vignetteAlpha(pixel % width, Math.floor(pixel / width), width, height),
  );
  const hers = silhouetteOf(picture);
  const hersWhere = (isThere: (share: number) => boolean) => {
    const found = hers.filter((_, pixel) => isThere(vignette[pixel] ?? 0));
    return found.reduce((sum, share) => sum + share, 0) / Math.max(1, found.length);
  };
  const isLikely =
    hersWhere((share) => share > 0.9) >= LIKELY.inside &&
    hersWhere((share) => share < 0.1) <= LIKELY.outside;
  if (!isLikely) return vignette;
  if (isHairMissing(picture, hers, vignette)) {
    return hers.map((share, pixel) => Math.max(share, vignette[pixel] ?? 0));
  }

  const first = Math.ceil(height * 0.03);
  const isCut = hers.subarray(first * width, (first + 1) * width).some((share) => share > 0.5);
  if (!isCut) return hers;
  return hers.map((share, pixel) => {
    const down = Math.floor(pixel / width) / height;
    return share * smoothStep((down - 0.02) / FADE);
  });
}
