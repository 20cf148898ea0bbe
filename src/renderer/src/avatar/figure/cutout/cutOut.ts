import { keyAlpha, unmixKey } from './backdropKey';
import { portraitMatte } from './matte';
import type { Pixels } from './pixels';

/** Makes everything transparent that isn't her, and tells how it was found. */
export function cutOut(picture: Pixels): 'key' | 'vignette' {
  const key = keyAlpha(picture);
  if (key) {
    unmixKey(picture, key);
    return 'key';
  }
  for (const [pixel, share] of portraitMatte(picture).entries()) {
    const at = 4 * pixel + 3;
    picture.data[at] = Math.round((picture.data[at] ?? 0) * share);
  }
  return 'vignette';
}
