import { useEffect, useRef } from 'react';
import { SKIN_SIDE } from '#shared/minecraft/skin';
import { mannequin } from './mannequin';

/**
 * The front of each body part: its position on the skin, that of its outer layer, its size, and its
 * place in the figure.
 */
const PARTS = [
  { at: [8, 8], over: [40, 8], size: [8, 8], to: [4, 0] },
  { at: [20, 20], over: [20, 36], size: [8, 12], to: [4, 8] },
  { at: [44, 20], over: [44, 36], size: [4, 12], to: [0, 8] },
  { at: [36, 52], over: [52, 52], size: [4, 12], to: [12, 8] },
  { at: [4, 20], over: [4, 36], size: [4, 12], to: [4, 20] },
  { at: [20, 52], over: [4, 52], size: [4, 12], to: [8, 20] },
] as const;

/** A flat figure from the front, for computers without 3D graphics. */
export function FlatFigure({ skin }: { skin: string | null }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    if (!skin) return;
    const draw = (texture: CanvasImageSource) => {
      const pen = canvas.current?.getContext('2d');
      pen?.clearRect(0, 0, 16, 32);
      for (const { at, over, size, to } of PARTS) {
        const [width, height] = size;
        for (const [x, y] of [at, over]) {
          pen?.drawImage(texture, x, y, width, height, to[0], to[1], width, height);
        }
      }
    };
    const picture = new Image();
    picture.onload = () => draw(picture.naturalWidth === SKIN_SIDE ? picture : mannequin());
    picture.onerror = () => draw(mannequin());
    picture.src = skin;
    return () => {
      picture.onload = picture.onerror = null;
    };
  }, [skin]);
  return <canvas ref={canvas} width={16} height={32} data-flat />;
}
