// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { PixelPortrait } from './PixelPortrait';

test.each([
  ['both', 'a.png', 'b.png', ['a.png', 'b.png'], 1],
  ['twice the same', 'a.png', 'a.png', ['a.png'], 0],
  ['only a fallback', null, 'b.png', ['b.png'], 0],
  ['none', null, null, [], 0],
])(
  '%s: each picture is tried, then the drawn face stands',
  async (_, image, fallback, tried, fallbacks) => {
    vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
    const [onFallback, onImageSettled] = [vi.fn(), vi.fn()];
    const frame = document.createElement('div');
    const root = createRoot(frame);
    await act(async () =>
      root.render(
        <PixelPortrait
          seed="1Juk"
          aria-label="Juk"
          portraitImage={image}
          fallbackImage={fallback}
          onFallback={onFallback}
          onImageSettled={onImageSettled}
        />,
      ),
    );
    const seen: string[] = [];
    for (let picture = frame.querySelector('img'); picture; picture = frame.querySelector('img')) {
      seen.push(picture.src.replace('kez-portrait://local/', ''));
      await act(async () => picture?.dispatchEvent(new Event('error')));
    }
    expect(seen).toEqual(tried);
    expect(frame.querySelector('canvas')).toBeTruthy();
    expect(onFallback).toHaveBeenCalledTimes(fallbacks);
    expect(onImageSettled).toHaveBeenCalledOnce();
    await act(async () => root.unmount());
  },
);
