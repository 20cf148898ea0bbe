// @vitest-environment happy-dom
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { testKez } from '../../link/testKez';
import { Root } from './OverlayRoot';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const mira = { id: 'mira', name: 'Mira', portrait: null, speaking: false };
const shown = {
  enabled: true,
  onCall: true,
  participants: [mira],
  cameras: {},
  captionsOn: false,
};
const model: AvatarManifest = {
  version: 2,
  kind: 'rig',
  name: 'Mira',
  entry: 'rig.json',
  importedAt: '2026-12-31T10:00:00.000Z',
  bytes: 1,
  expressions: [],
  emotions: {},
};
const kez = testKez({
  voiceOverlayGetState: async () => shown,
  avatarOverlayInteractive: async () => {},
  avatarOverlayMove: async () => {},
  avatarOverlayCamera: async () => {},
  avatarGet: async () => model,
  // Without files, no model can be shown.
  avatarModelFiles: async () => [],
});
afterEach(() => void vi.useRealTimers());

const point = (inside: boolean) =>
  act(() => kez.push('onAvatarOverlayPointer', { inside, x: 90, y: 40 }));
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms));
const handle = () => screen.queryByRole('button', { name: 'Hold to move' });

test('the handle stays while the user drags the overlay, even if the pointer leaves it', async () => {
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

test('a new model replaces a broken one in the overlay', async () => {
  const participants = [{ ...mira, live2d: true }];
  kez.voiceOverlayGetState.mockResolvedValueOnce({ ...shown, participants });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await act(async () => render(<Root />));
  await waitFor(() => expect(kez.avatarModelFiles).toHaveBeenCalledTimes(1));
  await waitFor(() => expect(screen.getByTitle('Mira').querySelector('canvas')).toBeTruthy());
  const manifest = { ...model, importedAt: '2026-12-31T11:00:00.000Z' };
  await act(async () => kez.push('onAvatarManifest', { characterId: 'mira', manifest }));
  await waitFor(() => expect(kez.avatarModelFiles).toHaveBeenCalledTimes(2));
});

test('a figure that is moved right after a zoom stays where it was put', async () => {
  const participants = [{ ...mira, live2d: true }];
  kez.voiceOverlayGetState.mockResolvedValueOnce({ ...shown, participants });
  kez.avatarModelFiles.mockReturnValueOnce(new Promise(() => {}));
  await act(async () => render(<Root />));
  point(true);
  fireEvent.click(await screen.findByRole('button', { name: 'Edit' }));
  vi.useFakeTimers();
  const figure = screen.getByTitle('Mira');
  figure.setPointerCapture = () => {};
  Object.defineProperty(figure, 'clientHeight', { value: 100 });
  fireEvent.wheel(figure, { deltaY: -100 });
  fireEvent.pointerDown(figure, { screenX: 0, screenY: 0 });
  fireEvent.pointerMove(figure, { screenX: 50, screenY: 0 });
  fireEvent.pointerUp(figure);
  wait(1000);
  expect(kez.avatarOverlayCamera).toHaveBeenLastCalledWith(
    expect.objectContaining({ x: 0.5, commit: true }),
  );
});
