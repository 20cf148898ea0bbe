import { type Key, keyAlpha, unmixKey } from './backdropKey';
import { portraitMatte } from './matte';
import type { Pixels } from './pixels';

/** How much of her a key may miss or bring along. */
const MAX_WRONG = 0.03;

/** Makes everything transparent that isn't her. A "key" is a wall of one colour behind her. */
export function cutOut(picture: Pixels): 'key' | 'vignette' {
  const key = keyAlpha(picture);
  if (key?.isOwn) return 'key';
  const matte = portraitMatte(picture);
  if (key && isHer(key, matte)) {
    unmixKey(picture, key);
    return 'key';
  }
  for (const [pixel, share] of matte.entries()) {
    const at = 4 * pixel + 3;
    picture.data[at] = Math.round((picture.data[at] ?? 0) * share);
  }
  return key ? 'key' : 'vignette';
}

/** A key leaves whatever has another colour than the wall, and takes clothes of its colour away. */
function isHer({ alpha }: Key, matte: Float32Array): boolean {
  const wrong = matte.reduce((sum, share, i) => sum + Math.abs(share - (alpha[i] ?? 0) / 255), 0);
  return wrong < MAX_WRONG * matte.reduce((sum, share) => sum + share, 0);
}
