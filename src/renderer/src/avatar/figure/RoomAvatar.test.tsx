// @vitest-environment happy-dom
import { act, render } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';
import type { AvatarManifest } from '#shared/faces/storedAvatar';
import { testKez } from '../../link/testKez';
import type { AvatarStatus } from '../status';
import { RoomAvatar, type RoomAvatarProps } from './RoomAvatar';

// The component and the tests share this replacement, so what a test passes to `testKez` decides
// which figures are available.
vi.mock('../../link/kez', () => import('../../link/testKez'));

/** The last properties of each view. Nothing is drawn in this test. */
const { views, view } = vi.hoisted(() => {
  const views: Record<string, { onStatus: (status: AvatarStatus) => void }> = {};
  // Each fake view keeps its latest properties, so that a test can report a status through
  // `onStatus` as the real view would.
  const view = (name: string) => (props: (typeof views)[string]) => {
    views[name] = props;
    return name;
  };
  return { views, view };
});
vi.mock('../model/AvatarView', () => ({ AvatarView: view('model') }));
vi.mock('../face/FacepackView', () => ({ FacepackView: view('face') }));
// A portrait's cutout is there at once, but the server's never loads.
vi.mock('./cutout/cutouts', () => {
  const cutout = { src: 'data:,', aspect: 0.75, method: 'key' };
  return {
    peekCutout: () => cutout,
    loadCutout: async () => cutout,
    peekServerCutout: () => undefined,
    loadServerCutout: async () => null,
  };
});

const rig = { kind: 'rig' } as AvatarManifest;
const slot = { height: 400, fps: 30, time: 'day' } as const;
/**
 * Read when `matchMedia` is called, so a test must set it before rendering.
 */
let isReduced = false;

beforeEach(() => {
  vi.useFakeTimers();
  isReduced = false;
  vi.stubGlobal('matchMedia', () => ({
    matches: isReduced,
    addEventListener() {},
    removeEventListener() {},
  }));
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  // By default the character has no avatar, face pack or server picture. Tests that need one call
  // `testKez` again before they render.
  testKez({
    avatarGet: async () => null,
    facepackForCharacter: async () => null,
    kezlinkAnimaCutout: async () => null,
  });
});

const stage = () => document.querySelector<HTMLElement>('[data-avatar-kind]')?.dataset;
const kind = () => stage()?.avatarKind;
/**
 * Even with 0 ms this lets pending promises resolve and React apply the resulting updates.
 */
const settle = (ms = 0) => act(() => vi.advanceTimersByTimeAsync(ms));

async function show(props: Partial<RoomAvatarProps> = {}) {
  const element = (more: Partial<RoomAvatarProps>) => (
    <RoomAvatar slot={slot} characterId="ana" name="Ana" {...props} {...more} />
  );
  const { rerender } = render(element({}));
  await settle();
  // Properties from an earlier change aren't kept: each call starts again from those given to
  // `show`.
  return async (more: Partial<RoomAvatarProps>) => {
    rerender(element(more));
    await settle();
  };
}

test('shows the best figure available, and the next best if that fails', async () => {
  const kez = testKez({
    avatarGet: async () => rig,
    facepackForCharacter: async () => 'an-1',
    kezlinkAnimaCutout: async () => ({ sha256: 'a', png: new Uint8Array(1) }),
  });
  const onKind = vi.fn();
  await show({ portrait: 'ana.png', onKind });
  expect(kind()).toBe('rig');
  // An error rules out only the kind that is shown at that moment, so each failure moves one step
  // down the list.
  await act(async () => views.model?.onStatus('error'));
  expect(kind()).toBe('facepack');
  await act(async () => views.face?.onStatus('error'));
  await settle();
  // The hosted service's picture can't be decoded here either.
  expect(onKind.mock.calls.flat()).toEqual(['rig', 'facepack', 'cutout', 'portrait']);
  expect(kez.kezlinkAnimaShown).toHaveBeenLastCalledWith('ana', 'portrait');

  // A newly pushed manifest brings the rig back, although it has failed before.
  kez.push('onAvatarManifest', { characterId: 'ana', manifest: rig });
  await settle();
  expect(kind()).toBe('rig');
});

test('shows the program’s own figure if the user prefers it', async () => {
  testKez({ avatarGet: async () => rig, facepackForCharacter: async () => 'an-1' });
  // With `use: 'kez'` the stored rig is passed over, and `null` also rules out the face pack,
  // which leaves the placeholder. `undefined` below allows the character's own pack again.
  const change = await show({ use: 'kez', facepack: null });
  expect(kind()).toBe('placeholder');
  await change({ facepack: undefined });
  expect(kind()).toBe('facepack');
});

test.each([
  { reduced: false, ready: true, waits: 0 },
  { reduced: false, ready: false, waits: 4000 },
  { reduced: true, ready: false, waits: 0 },
])(
  'keeps the portrait visible until the face has loaded: %o',
  async ({ reduced, ready, waits }) => {
    isReduced = reduced;
    const source = { key: 'a', manifest: async () => null, file: async () => null };
    // The face pack is held back at first, so that there is a portrait to fade out when it
    // arrives.
    const change = await show({ portrait: 'ana.png', facepack: null });
    await change({ facepack: source });
    const portrait = () => document.querySelector<HTMLElement>('[data-cutout]')?.parentElement;
    // With reduced motion there is no crossfade, so the portrait is gone at once.
    if (reduced) return expect(portrait()).toBeUndefined();
    expect(portrait()?.style.opacity).toBe('1');
    if (ready) await act(async () => views.face?.onStatus('ready'));
    // If the face never reports that it is ready, the fade starts anyway after at most 4000 ms.
    await settle(waits);
    expect(portrait()?.style.opacity).toBe('0');
    await settle(750);
    expect(portrait()).toBeUndefined();
  },
);

test('shows a built-in companion’s own portrait', async () => {
  // No portrait is passed, so the picture is found through the character's id.
  await show({ characterId: DEFAULT_CHARACTER_UUIDS.juk });
  expect(kind()).toBe('portrait');
});

test('ends a walk if the motion settings change', async () => {
  const change = await show({ walkOffSignal: 1, walkOffAwayMs: 60_000 });
  // The first value, 1, only serves as the starting point. The change to 2 starts the walk.
  await change({ walkOffSignal: 2 });
  await settle(15_000);
  // After 15 seconds the companion has left, and the 60 seconds away are not over yet.
  expect(stage()?.avatarPhase).toBe('away');
  // The signal must be repeated here. Without it the value would fall back to 1, which counts as
  // new and would start another walk.
  await change({ walkOffSignal: 2, motion: { walkSpeed: 1 } });
  expect(stage()?.avatarPhase).toBe('seated');
});
