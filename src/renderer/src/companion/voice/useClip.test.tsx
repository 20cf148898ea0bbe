// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useClip } from './useClip';

vi.mock('../../link/kez', () => import('../../link/testKez'));

test('a clip that loads after the user has left the page isn’t played', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const { result, unmount } = renderHook(() => useClip());
  await act(async () => {
    expect(await result.current.toggle('first', ['a.mp3'])).toBe(0);
  });
  unmount();
  expect(await result.current.toggle('late', ['a.mp3'])).toBeNull();
  expect(play).toHaveBeenCalledOnce();
});
