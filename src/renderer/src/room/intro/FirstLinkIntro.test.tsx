// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { KEZLINK_HOST_OFF } from '#shared/entrance/hostStatus';
import type { AnimaStatus } from '#shared/faces/anima';
import { testKez } from '../../link/testKez';
import { useKezlinkStore } from '../../stores/kezlinkStore';
import { useUiStore } from '../../stores/uiStore';
import type { IntroRequest } from '../flows/flowStore';
import { introSeen, liveHintDone } from '../flows/profileFlags';
import FirstLinkIntro from './FirstLinkIntro';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const juk = 'juk';
const ready: AnimaStatus = { characterId: juk, state: 'ready', stage: 'ready' };

const kez = testKez({
  kezlinkStage: async () => ({ ok: true }),
  kezlinkAnimaPrepare: async () => ready,
  kezlinkOffer: async () => ({ shown: true }),
  kezlinkHostStop: async () => ({
    state: 'off',
    characterId: null,
    covered: false,
    paused: false,
    fps: 0,
  }),
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  localStorage.clear();
});
afterEach(cleanup);

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const press = (key: string) =>
  act(() => window.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true })));

async function play(request: Partial<IntroRequest>) {
  const onDone = vi.fn();
  render(
    <FirstLinkIntro
      request={{
        characterId: juk,
        trigger: 'first_link',
        entry: 'button',
        stage: true,
        seq: 1,
        outcome: Promise.resolve(true),
        ...request,
      }}
      onDone={onDone}
    />,
  );
  await pass(0);
  return onDone;
}

const trackedEvents = (event: string) =>
  kez.track.mock.calls.filter(([name]) => name === event).map(([, properties]) => properties);

test('ends with the companion on the desktop', async () => {
  const onDone = await play({});
  await pass(1000);
  screen.getByRole('status');
  await pass(33_000);
  expect(trackedEvents('kezlink_intro')).toMatchObject([
    { action: 'shown', end_on: 'plain_light' },
    { action: 'completed', beat: 'linked', host: 'ok', duration_bucket: 'gt20s' },
  ]);
  expect(trackedEvents('kezlink_intro_link')).toMatchObject([
    { outcome: 'success', anima_start: 'ready' },
  ]);
  expect(introSeen.isSet()).toBe(true);
  expect(onDone).not.toHaveBeenCalled();
  act(() => screen.getByRole('button', { name: 'Got it' }).click());
  await pass(0);
  expect(liveHintDone.isSet()).toBe(true);
  expect(kez.kezlinkStage).toHaveBeenLastCalledWith({ action: 'exit', reveal: true });
  expect(kez.kezlinkOffer).toHaveBeenCalledWith(juk, 'intro');
  expect(onDone).toHaveBeenCalledOnce();
});

test('if the link fails, says so and undoes the move', async () => {
  kez.kezlinkAnimaPrepare.mockResolvedValueOnce({
    characterId: juk,
    state: 'idle',
    stage: 'failed',
    failure: 'http',
  });
  const onDone = await play({});
  await pass(4000);
  screen.getByRole('button', { name: 'Close' });
  press('Escape');
  await pass(500);
  expect(trackedEvents('kezlink_intro_link')).toMatchObject([
    { outcome: 'failed', failure: 'http' },
  ]);
  expect(kez.kezlinkHostStop).toHaveBeenCalledWith({ reason: 'link_failed' });
  expect(kez.kezlinkStage).toHaveBeenLastCalledWith({ action: 'exit', reveal: false });
  expect(introSeen.isSet()).toBe(false);
  expect(onDone).toHaveBeenCalledOnce();
});

test('a skip leads straight to the companion, even if her look is still being made', async () => {
  liveHintDone.set();
  kez.kezlinkAnimaPrepare.mockResolvedValueOnce({ ...ready, state: 'preparing', stage: 'queued' });
  const onDone = await play({});
  await pass(3000);
  press('Escape');
  await pass(4500);
  expect(onDone).not.toHaveBeenCalled();
  await pass(1000);
  expect(trackedEvents('kezlink_intro')[1]).toMatchObject({ action: 'skipped', beat: 'link' });
  expect(trackedEvents('kezlink_intro_link')).toMatchObject([
    { outcome: 'abandoned', anima_start: 'queued' },
  ]);
  expect(onDone).toHaveBeenCalledOnce();
});

test('after a skip, asks the user to try again if the room doesn’t start', async () => {
  const status = { ...KEZLINK_HOST_OFF, state: 'failed', characterId: juk } as const;
  useKezlinkStore.setState({ status });
  const onDone = await play({ outcome: Promise.resolve(false) });
  await pass(1000);
  press('Escape');
  await pass(5500);
  expect(onDone).toHaveBeenCalledOnce();
  expect(useUiStore.getState().modal).toMatchObject({ kind: 'move-in', reason: 'retry' });
});

test('gives up after five seconds without a network', async () => {
  kez.kezlinkAnimaPrepare.mockResolvedValueOnce({ ...ready, state: 'preparing', stage: 'queued' });
  await play({});
  window.dispatchEvent(new Event('offline'));
  await pass(4000);
  window.dispatchEvent(new Event('online'));
  await pass(9000);
  expect(screen.queryByRole('button', { name: 'Close' })).toBeNull();
  window.dispatchEvent(new Event('offline'));
  await pass(8000);
  screen.getByRole('button', { name: 'Close' });
});

test('a replay closes without changing the desktop', async () => {
  const onDone = await play({ trigger: 'replay', stage: undefined });
  await pass(2000);
  press('Escape');
  await pass(500);
  expect(trackedEvents('kezlink_intro')[1]).toMatchObject({ action: 'skipped', host: 'none' });
  expect(kez.kezlinkStage).not.toHaveBeenCalled();
  expect(onDone).toHaveBeenCalledOnce();
});
