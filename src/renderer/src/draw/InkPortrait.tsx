/*
 * Turns a portrait into black lines on a transparent canvas of fixed size. The component resolves
 * the companion's picture to a source, an effect decodes it, and `ink` compares a sharp and a
 * blurred grey copy pixel by pixel. Flat areas vanish, whether light or dark, because they match
 * their blurred surroundings.
 */
import { useEffect, useRef } from 'react';
import { builtInPicture } from '../components/builtInPicture';
import { portraitSrc } from '../components/portraitSrc';
import { useCompanion } from '../stores/companions';
import styles from './InkPortrait.module.css';

const SIZE = 420;
/** Pixels this much darker than their surroundings become ink. */
const DARKER = 0.045;
/**
 * A share of `SIZE`: 420 * 0.025 gives a blur of 10.5px.
 */
const BLUR = 0.025;

/** The companion's portrait as an ink drawing, to match the page. */
export function InkPortrait({ characterId }: { characterId: string }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const companion = useCompanion(characterId);
  const seed = companion ? companion.id + companion.name : '';
  const src = portraitSrc(companion?.portrait_image ?? builtInPicture(seed));
  useEffect(() => {
    if (!src) return;
    const picture = new Image();
    // Without this, a picture from another origin would taint the canvas, and `getImageData` in
    // `ink` would throw.
    picture.crossOrigin = 'anonymous';
    picture.src = src;
    let isShown = true;
    picture
      .decode()
      .then(() => isShown && canvas.current && ink(canvas.current, picture))
      // Ignore the error: the game works without her portrait.
      .catch(() => {});
    // Decoding can finish after `src` has changed, and the old picture must not overwrite the new
    // one.
    return () => {
      isShown = false;
    };
  }, [src]);
  if (!src) return null;
  return <canvas ref={canvas} className={styles.portrait} width={SIZE} height={SIZE} aria-hidden />;
}

function ink(canvas: HTMLCanvasElement, picture: HTMLImageElement): void {
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) return;
  const side = Math.min(picture.naturalWidth, picture.naturalHeight);
  const draw = (filter: string) => {
    context.filter = filter;
    context.clearRect(0, 0, SIZE, SIZE);
    // Keeps a square from the top left corner: a 600 by 900 picture loses its lower 300 pixels.
    context.drawImage(picture, 0, 0, side, side, 0, 0, SIZE, SIZE);
    return context.getImageData(0, 0, SIZE, SIZE).data;
  };
  const sharp = draw('grayscale(1)');
  const soft = draw(`grayscale(1) blur(${SIZE * BLUR}px)`);
  const inked = context.createImageData(SIZE, SIZE);
  for (let i = 0; i < sharp.length; i += 4) {
    // The copies are grey, so red stands for all channels. Ink starts at 0.027 darker and is full
    // at 0.063: sharp 110 against soft 120 is 0.039 darker, so `black` is about 0.34.
    const difference = ((sharp[i] ?? 0) - (soft[i] ?? 0)) / 255;
    // Use a soft threshold, to avoid jagged lines.
    const black = Math.min(1, Math.max(0, (-difference - DARKER * 0.6) / (DARKER * 0.8)));
    // New image data is transparent black, so only the opacity has to be set. Transparent parts of
    // the picture stay empty.
    inked.data[i + 3] = black * (sharp[i + 3] ?? 0);
  }
  context.filter = 'none';
  context.putImageData(inked, 0, 0);
}
