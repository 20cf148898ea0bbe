// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testKez } from '../../link/testKez';
import { useStartMinecraft } from './startMinecraft';

// Vitest hoists this call above the imports, so the hook under test gets the test module instead
// of the real `kez`.
vi.mock('../../link/kez', () => import('../../link/testKez'));

const kez = testKez({
  detectMcInstalls: async () => ({ installs: [], extras: null }),
  startMinecraft: async () => ({
    ok: true,
    profileName: 'Kez 26.1',
    mcVersion: '26.1',
    launcher: 'windows',
    alreadyOpen: false,
  }),
});
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function begin() {
  const { result, unmount } = renderHook(useStartMinecraft);
  // Doesn't wait for `start` itself, whose promise stays pending until the launcher checks end.
  const start = () => act(() => void result.current.start('26.1'));
  await start();
  // Lets the launch promise settle without moving the clock, so the seconds below count from the
  // launch.
  await act(() => vi.advanceTimersByTimeAsync(0));
  const after = async (seconds: number) => {
    await act(() => vi.advanceTimersByTimeAsync(seconds * 1000));
    return result.current.note?.text;
  };
  return { after, start, unmount };
}

test('if the user closes the launcher without playing, the note says what to do', async () => {
  // The check at 20 s finds the launcher open and the one at 40 s finds it closed, so 39 s and 41
  // s lie on either side of the change.
  kez.minecraftRunning.mockResolvedValueOnce(true).mockResolvedValue(false);
  const { after, start } = await begin();
  expect(await after(39)).toMatch(/is opening with "Kez 26.1" selected/);
  expect(await after(2)).toMatch(/Didn't see the launcher/);
  await start();
  expect(await after(1)).toMatch(/is opening/);
});

test('if Kez can’t see whether the launcher runs, the note disappears after two minutes', async () => {
  kez.minecraftRunning.mockRejectedValue(new Error('no such tool'));
  const { after, unmount } = await begin();
  // The last check comes at 120 s: 118 s is just before it, and 118 + 3 = 121 s just after.
  expect(await after(118)).toMatch(/is opening/);
  expect(await after(3)).toBeUndefined();
  unmount();
});
