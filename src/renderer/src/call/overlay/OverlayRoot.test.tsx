// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { testKez } from '../../link/testKez';
import { Root } from './OverlayRoot';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const kez = testKez({
  voiceOverlayGetState: async () => ({
    enabled: true,
    onCall: true,
    participants: [{ id: 'mira', name: 'Mira', portrait: null, speaking: false }],
    cameras: {},
    captionsOn: false,
  }),
  avatarOverlayInteractive: async () => {},
  avatarOverlayMove: async () => {},
});
afterEach(() => void vi.useRealTimers());

const point = (inside: boolean) =>
  act(() => kez.push('onAvatarOverlayPointer', { inside, x: 90, y: 40 }));
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
const handle = () => screen.queryByRole('button', { name: 'Hold to move' });

test('the window stays in the hand that drags it, also when it is late', async () => {
  await act(async () => render(<Root />));
  vi.useFakeTimers();
  expect(handle()).toBeNull();
  point(true);
  const held = handle() as HTMLElement;
  held.setPointerCapture = () => {};
  fireEvent.pointerDown(held);
  point(false);
  wait(1000);
  expect(handle()).toBe(held);
  fireEvent.pointerUp(held);
  expect(kez.avatarOverlayMove).toHaveBeenLastCalledWith(expect.objectContaining({ phase: 'end' }));
  wait(200);
  expect(handle()).toBeNull();
});
