import { LRUCache } from 'lru-cache';
import { useEffect, useEffectEvent, useState } from 'react';
import { clamp } from '#shared/numbers';
import type { Resolve } from '../../room/draw/files';
import { drawInWorker } from './drawInWorker';
import type { Sketch } from './sketch';

interface Thumbnail {
  /** The thumbnail's address, once drawn. */
  url?: string;
  drawing: Promise<string>;
}

const thumbnails = new LRUCache<string, Thumbnail>({
  max: 360,
  dispose: ({ drawing }) => void drawing.then(URL.revokeObjectURL, () => {}),
});

function thumbnailOf(key: string, sketch: () => Sketch, resolve: Resolve): Thumbnail {
  const cached = thumbnails.get(key);
  if (cached) return cached;
  const drawing = drawInWorker(sketch(), resolve).then(URL.createObjectURL);
  const thumbnail: Thumbnail = { drawing };
  thumbnails.set(key, thumbnail);
  drawing.then(
    (url) => {
      thumbnail.url = url;
    },
    // Forget the failure, so that the next request tries again.
    () => thumbnails.delete(key),
  );
  return thumbnail;
}

/** Returns the address of the thumbnail for `key`. The old one stays until it is drawn. */
export function useThumbnail(
  key: string,
  sketch: () => Sketch,
  resolve: Resolve,
): string | undefined {
  const [url, setUrl] = useState(() => thumbnails.get(key)?.url);
  const request = useEffectEvent((key: string) => thumbnailOf(key, sketch, resolve).drawing);
  useEffect(() => {
    let isCancelled = false;
    const show = (url?: string) => {
      if (!isCancelled) setUrl(url);
    };
    request(key).then(show, () => show());
    return () => {
      isCancelled = true;
    };
  }, [key]);
  return url;
}

/** Returns a value once it hasn't changed for `ms`, so that not every step of a drag is drawn. */
export function useSettled<T>(value: T, ms: number): T {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), ms);
    return () => clearTimeout(timer);
  }, [value, ms]);
  return settled;
}

/** Converts CSS pixels to device pixels. */
export const devicePixels = (length: number) =>
  Math.round(length * clamp(devicePixelRatio || 1, 1, 3));
