// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { BackseatSource } from '#shared/backseat/session';
import { testKez } from '../link/testKez';
import { useSources } from './useSources';

vi.mock('../link/kez', () => import('../link/testKez'));

afterEach(() => void vi.useRealTimers());

const after = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

test('if the list of windows fails once, it is loaded again until the game appears', async () => {
  vi.useFakeTimers();
  const film: BackseatSource = { id: 'window:1', name: 'A film', kind: 'window', thumbnail: '' };
  const game = { ...film, id: 'window:2', name: 'Celeste' };
  const kez = testKez({ backseatSources: async () => [film] });
  const { result } = renderHook(() => useSources(['Celeste'], true));
  await after(0);
  kez.backseatSources.mockRejectedValueOnce(new Error('busy'));
  await after(3000);
  expect(result.current).toEqual({ sources: [film], failed: false });
  kez.backseatSources.mockResolvedValueOnce([film, game]);
  await after(3000);
  expect(result.current.sources).toContainEqual(game);
});
