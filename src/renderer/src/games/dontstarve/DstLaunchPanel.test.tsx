// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Character } from '#shared/character';
import type { DstInstallState } from '#shared/dontstarve/install';
import { testKez } from '../../link/testKez';
import { useDataStore } from '../../stores/dataStore';
import { DstLaunchPanel } from './DstLaunchPanel';
import { useInstall } from './install';

// Vitest hoists this call above the imports, so install.ts registers its progress listener on the
// test link and not on the real one.
vi.mock('../../link/kez', () => import('../../link/testKez'));

/**
 * The getter answers with source `auto` and the setter with `user`. That difference moves the
 * panel from "wants to play as" to "will play as".
 */
const kez = testKez({
  gamePackState: async () => ({ kind: 'ready', root: '' }),
  dstSurvivorGet: async () => ({ prefab: 'wendy', source: 'auto', reason: 'She has a ghost.' }),
  dstSurvivorSet: async (_, prefab) => ({ prefab: prefab ?? 'wendy', source: 'user', reason: '' }),
  worldFollow: () => {},
});
/**
 * With this state `isHelperReady` is true. Tests spread it and change single fields to break one
 * condition at a time.
 */
const ready: DstInstallState = {
  kind: 'found',
  installPath: '/games/dst',
  modsDir: '/games/dst/mods',
  modInstalled: true,
  modVersion: '1.2',
  enabled: true,
  gameRunning: false,
  needsRestart: false,
};
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * The wait equals `LOOK_AGAIN_MS` in install.ts, so one call lets a running poll fire once and its
 * promise settle.
 */
const later = () => act(() => vi.advanceTimersByTimeAsync(3000));

// Fake timers have to be in place before a render, or the polling interval would run on real time.
// The stores live at module level and outlast a test, so the state the panel reads is reset here.
beforeEach(() => {
  vi.useFakeTimers();
  useInstall.setState({ install: null });
  const companions = ['Mira', 'Oru'].map((name) => ({ id: name.toLowerCase(), name }) as Character);
  useDataStore.setState({ characters: companions, summons: {}, loading: false });
});
// Unmounting comes first, so that the polling effect clears its interval while the fake timers
// that created it are still installed.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/**
 * The answer must be set before the render, because the panel looks for the install as soon as it
 * mounts. Launch is disabled until that first check settles, and the empty `act` lets it settle.
 */
async function show(install: DstInstallState) {
  kez.dstInstallState.mockResolvedValue(install);
  render(<DstLaunchPanel characterId="mira" />);
  expect(button('Launch').disabled).toBe(true);
  await act(async () => {});
}

test.each<[Partial<typeof ready>, RegExp]>([
  [{ modInstalled: false, enabled: false }, /Add Kez's helper\. It is/],
  [{ enabled: false }, /Kez's helper is off/],
  [{ grantNeeded: true }, /A newer version of Kez's helper/],
])('with %j, the setup says what to do about the helper', async (how, text) => {
  await show({ ...ready, ...how });
  fireEvent.click(button('Set up'));
  screen.getByText(text);
});

test('a failed install shows its error until it succeeds, and then the game has to restart', async () => {
  await show({ ...ready, modInstalled: false });
  fireEvent.click(button('Set up'));
  kez.dstInstall.mockRejectedValue(new Error('The disk is full.'));
  await act(async () => fireEvent.click(button("Add Kez's helper")));
  // This poll still finds the mod missing, so `lookForInstall` keeps the error on screen.
  await later();
  screen.getByText('The disk is full.');
  // Now the helper counts as ready, so the next poll replaces the error, and `needsRestart` brings
  // up the request to quit the game.
  kez.dstInstallState.mockResolvedValue({ ...ready, gameRunning: true, needsRestart: true });
  await later();
  screen.getByText(/^Quit Don't Starve Together and open it again/);
  // An open world outweighs the `needsRestart` that the store still holds.
  await act(async () => kez.push('onWorldState', { game: 'dontstarve', kind: 'open', day: 3 }));
  expect(screen.queryByRole('region', { name: /setup steps/ })).toBeNull();
});

test('the user can choose a companion’s survivor, and only one companion can join a world', async () => {
  await show(ready);
  screen.getByText('Mira wants to play as Wendy.');
  const choice = screen.getByRole('combobox', { name: 'Survivor' });
  await act(async () => fireEvent.change(choice, { target: { value: 'wilson' } }));
  screen.getByText('Mira will play as Wilson.');
  button('Let Mira choose');
  act(() =>
    kez.push('onStatus', { kind: 'online', characterId: 'oru', game: 'dontstarve' } as never),
  );
  screen.getByText(/^Oru is already in this world/);
  expect(screen.queryByRole('button', { name: 'Launch' })).toBeNull();
});
