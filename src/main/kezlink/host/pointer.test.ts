import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { KEZLINK_HOST_CHANNELS as channels } from '#shared/ipc/roomHost';
import type { RoomPage } from './page';
import { PointerWatch } from './pointer';
import type { Presses } from './presses';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('while a window covers the companion, the dock follows the pointer, but not her eyes', () => {
  const send = vi.fn();
  const dock = [{ id: 'edit', x: 900, y: 500, w: 30, h: 30 }];
  const watch = new PointerWatch({
    page: { isReady: true, send } as unknown as RoomPage,
    presses: { her: { x: 400, y: 100, w: 200, h: 400 }, dock } as unknown as Presses,
    cursor: () => ({ x: 910, y: 510 }),
    display: () => ({ w: 1000, h: 600 }),
  });
  watch.watch({ dock: true, her: false });
  vi.advanceTimersByTime(150);
  expect(send.mock.calls).toEqual([[channels.hover, true]]);
  watch.watch({ dock: true, her: true });
  vi.advanceTimersByTime(150);
  expect(send).toHaveBeenLastCalledWith(channels.cursor, expect.anything());
  watch.watch({ dock: false, her: false });
  expect(send).toHaveBeenLastCalledWith(channels.hover, false);
  expect(vi.getTimerCount()).toBe(0);
});
