import { type RefObject, useEffect } from 'react';
import { EYES } from './pixelFace';

/** On smaller faces, blinking is invisible. */
const SMALLEST_FACE = 96;
const SHUT_MS = 130;
const betweenBlinks = () => 2500 + Math.random() * 5500;

/**
 * Calls `stare` at once and after each blink, and `blink` now and then. Does nothing if the face is
 * too small or the user wants no motion. Returns a function that ends it.
 */
export function keepBlinking(
  face: HTMLElement,
  stare: () => void,
  blink: () => void,
): (() => void) | undefined {
  if (face.clientWidth < SMALLEST_FACE) return;
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;

  let timer: ReturnType<typeof setTimeout>;
  const away = new AbortController();
  const open = () => {
    stare();
    // The page keeps running behind a game, but blinking can wait until the user is back.
    timer = setTimeout(() => {
      if (document.hasFocus()) shut();
      else window.addEventListener('focus', open, { once: true, signal: away.signal });
    }, betweenBlinks());
  };
  const shut = () => {
    blink();
    timer = setTimeout(open, SHUT_MS);
  };
  open();
  return () => {
    clearTimeout(timer);
    away.abort();
  };
}

/** Makes a generated face blink now and then, and look down if asked to. */
export function useEyes(
  canvas: RefObject<HTMLCanvasElement | null>,
  seed: string,
  looksDown: boolean,
  isAwake = true,
): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another seed draws another face
  useEffect(() => {
    const face = canvas.current;
    const context = face?.getContext('2d');
    if (!face || !context || !isAwake) return;

    const { x, y, width, height } = EYES;
    const eyes = new OffscreenCanvas(width, height);
    eyes.getContext('2d')?.drawImage(face, -x, -y);
    context.imageSmoothingEnabled = false;
    const openEyes = () => context.drawImage(eyes, x, y);
    // Covers a row of the eyes with the colour of the skin between them.
    const cover = (row: number) => context.drawImage(eyes, 1, 0, 1, 1, x, row, width, 1);
    const openOrLower = () => {
      openEyes();
      if (!looksDown) return;
      context.drawImage(eyes, 0, 0, width, height - 1, x, y + 1, width, height - 1);
      cover(y);
    };
    const shut = () => {
      // Leave a thin line of the closed eyes.
      openEyes();
      cover(y);
      context.globalAlpha = 0.7;
      cover(y + 1);
      context.globalAlpha = 1;
    };
    const end = keepBlinking(face, openOrLower, shut);
    return () => {
      end?.();
      openEyes();
    };
  }, [canvas, seed, looksDown, isAwake]);
}
