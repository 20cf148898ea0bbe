import { type RefObject, useEffect } from 'react';
import { EYES } from './pixelFace';

/** On smaller faces nobody would see it. */
const SMALLEST_FACE = 96;
const SHUT_MS = 130;
const betweenBlinks = () => 2500 + Math.random() * 5500;

/**
 * Calls `stare` at once and after each blink, and `blink` now and then, unless the face is too small
 * or nothing should move. Returns what ends it, or nothing.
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
    // The page stays awake where nobody sees it, as behind a game. Her eyes needn't.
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

/** Has a drawn face blink now and then, and look down when it should. */
export function useEyes(
  canvas: RefObject<HTMLCanvasElement | null>,
  seed: string,
  down: boolean,
  awake = true,
): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another seed has drawn another face
  useEffect(() => {
    const face = canvas.current;
    const pen = face?.getContext('2d');
    if (!face || !pen || !awake) return;

    const { x, y, width, height } = EYES;
    const eyes = new OffscreenCanvas(width, height);
    eyes.getContext('2d')?.drawImage(face, -x, -y);
    pen.imageSmoothingEnabled = false;
    const openEyes = () => pen.drawImage(eyes, x, y);
    // The skin between the eyes lies over them.
    const cover = (row: number) => pen.drawImage(eyes, 1, 0, 1, 1, x, row, width, 1);
    const look = () => {
      openEyes();
      if (!down) return;
      pen.drawImage(eyes, 0, 0, width, height - 1, x, y + 1, width, height - 1);
      cover(y);
    };
    const shut = () => {
      // Down to a line.
      openEyes();
      cover(y);
      pen.globalAlpha = 0.7;
      cover(y + 1);
      pen.globalAlpha = 1;
    };
    const end = keepBlinking(face, look, shut);
    return () => {
      end?.();
      openEyes();
    };
  }, [canvas, seed, down, awake]);
}
