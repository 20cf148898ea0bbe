// @vitest-environment happy-dom
import { act, fireEvent, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { PixelPortrait } from './PixelPortrait';
import { bumpPortraitRef } from './portraitSrc';

test.each([
  ['both', 'a.png', 'b.png', ['a.png', 'b.png'], 1],
  ['twice the same', 'a.png', 'a.png', ['a.png'], 0],
  ['only a fallback', null, 'b.png', ['b.png'], 0],
  ['none', null, null, [], 0],
])('tries each picture, then shows the drawn face: %s', (_, image, fallback, tried, fallbacks) => {
  const [onFallback, onImageSettled] = [vi.fn(), vi.fn()];
  const { container } = render(
    <PixelPortrait
      seed="1Juk"
      aria-label="Juk"
      portraitImage={image}
      fallbackImage={fallback}
      onFallback={onFallback}
      onImageSettled={onImageSettled}
    />,
  );
  const picture = () => container.querySelector('img');
  const seen: string[] = [];
  for (let shown = picture(); shown; shown = picture()) {
    seen.push(shown.src.replace('kez-portrait://local/', ''));
    fireEvent.error(shown);
  }
  expect(seen).toEqual(tried);
  expect(container.querySelector('canvas')).toBeTruthy();
  expect(onFallback).toHaveBeenCalledTimes(fallbacks);
  expect(onImageSettled).toHaveBeenCalledOnce();
});

test('another companion gets a new canvas, without traces of the last face', () => {
  const { container, rerender } = render(<PixelPortrait seed="1Juk" aria-hidden />);
  const first = container.querySelector('canvas');
  rerender(<PixelPortrait seed="2Mira" aria-hidden />);
  expect(container.querySelector('canvas')).not.toBe(first);
});

test('a changed picture shows at once', () => {
  const { container } = render(<PixelPortrait seed="1Mira" aria-hidden portraitImage="mira.png" />);
  act(() => bumpPortraitRef('mira.png'));
  expect(container.querySelector('img')?.src).toMatch(/mira\.png\?v=1$/);
});
