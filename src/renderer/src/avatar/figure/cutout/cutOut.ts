import { type Key, keyAlpha, unmixKey } from './backdropKey';
import { portraitMatte } from './matte';
import type { Pixels } from './pixels';

/** How much the two methods may differ, as a share of the companion. */
const MAX_WRONG = 0.03;

/**
 * Makes everything except the companion transparent. Returns "key" for a background of one colour.
 */
export function cutOut(picture: Pixels): 'key' | 'vignette' {
  const key = keyAlpha(picture);
  if (key?.isOwn) return 'key';
  const matte = portraitMatte(picture);
  if (key && isReliable(key, matte)) {
    unmixKey(picture, key);
    return 'key';
  }
  for (const [pixel, share] of matte.entries()) {
    const at = 4 * pixel + 3;
    picture.data[at] = Math.round((picture.data[at] ?? 0) * share);
  }
  return key ? 'key' : 'vignette';
}

/**
 * Whether a key has found the companion. Keys fail for other things on the wall and for clothes in
 * its colour.
 */
function isReliable({ alpha }: Key, matte: Float32Array): boolean {
  const wrong = matte.reduce((sum, share, i) => sum + Math.abs(share - (alpha[i] ?? 0) / 255), 0);
  return wrong < MAX_WRONG * matte.reduce((sum, share) => sum + share, 0);
}
