import { type RefObject, useEffect } from 'react';
import { EYES } from './pixelFace';

/** On smaller faces nobody would see it. */
const SMALLEST_FACE = 96;
const SHUT_MS = 130;
const betweenBlinks = () => 2500 + Math.random() * 5500;

/** Has a drawn face blink now and then. */
export function useBlink(canvas: RefObject<HTMLCanvasElement | null>, seed: string): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: another seed has drawn another face
  useEffect(() => {
    const face = canvas.current;
    const pen = face?.getContext('2d');
    if (!face || !pen || face.clientWidth < SMALLEST_FACE) return;
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;

    const { x, y, width, height } = EYES;
    const open = new OffscreenCanvas(width, height);
    open.getContext('2d')?.drawImage(face, -x, -y);
    let timer: ReturnType<typeof setTimeout>;
    let frame = 0;
    const stare = () => {
      // A page that nobody sees gets no frame, and so sleeps.
      timer = setTimeout(() => {
        frame = requestAnimationFrame(blink);
      }, betweenBlinks());
    };
    const blink = () => {
      // The skin between the eyes closes over them, down to a line.
      for (const eye of [x, x + width - 1]) {
        pen.drawImage(face, x + 1, y, 1, 1, eye, y, 1, 1);
        pen.globalAlpha = 0.7;
        pen.drawImage(face, x + 1, y, 1, 1, eye, y + 1, 1, 1);
        pen.globalAlpha = 1;
      }
      timer = setTimeout(() => {
        pen.drawImage(open, x, y);
        stare();
      }, SHUT_MS);
    };
    stare();
    return () => {
      clearTimeout(timer);
      cancelAnimationFrame(frame);
    };
  }, [canvas, seed]);
}
