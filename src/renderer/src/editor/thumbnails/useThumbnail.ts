import { LRUCache } from 'lru-cache';
import { useEffect, useEffectEvent, useState } from 'react';
import { clamp } from '#shared/numbers';
import type { Resolve } from '../../room/draw/files';
import { drawAside } from './artist';
import type { Sketch } from './sketch';

interface Thumbnail {
  /** Its address, once it is drawn. */
  url?: string;
  drawing: Promise<string>;
}

const thumbnails = new LRUCache<string, Thumbnail>({
  max: 360,
  dispose: ({ drawing }) => void drawing.then(URL.revokeObjectURL, () => {}),
});

function thumbnailOf(key: string, sketch: () => Sketch, resolve: Resolve): Thumbnail {
  const known = thumbnails.get(key);
  if (known) return known;
  const drawing = drawAside(sketch(), resolve).then(URL.createObjectURL);
  const thumbnail: Thumbnail = { drawing };
  thumbnails.set(key, thumbnail);
  drawing.then(
    (url) => {
      thumbnail.url = url;
    },
    // The next who asks tries again.
    () => thumbnails.delete(key),
  );
  return thumbnail;
}

/** The address of a small picture; `key` names all that it shows. The last one stays until then. */
export function useThumbnail(
  key: string,
  sketch: () => Sketch,
  resolve: Resolve,
): string | undefined {
  const [url, setUrl] = useState(() => thumbnails.get(key)?.url);
  const ask = useEffectEvent((key: string) => thumbnailOf(key, sketch, resolve).drawing);
  useEffect(() => {
    let isOver = false;
    const show = (url?: string) => {
      if (!isOver) setUrl(url);
    };
    ask(key).then(show, () => show());
    return () => {
      isOver = true;
    };
  }, [key]);
  return url;
}

/** A value once it has rested for a while, so that dragging a colour doesn't draw each one. */
export function useSettled<T>(value: T, ms: number): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settled;
}

/** A length on the screen in pixels of the display. */
export const devicePixels = (length: number) =>
  Math.round(length * clamp(devicePixelRatio || 1, 1, 3));
