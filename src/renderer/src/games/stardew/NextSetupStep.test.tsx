// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import type { StardewInstallState } from '#shared/stardew/install';
import { testKez } from '../../link/testKez';
import { NextSetupStep } from './NextSetupStep';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const kez = testKez({ worldFollow: () => {} });
const found = { gamePath: '/games/stardew', ready: false } as StardewInstallState;

afterEach(cleanup);

test('leads from a failed setup to starting the game, and then to loading the farm', async () => {
  kez.stardewInstallState.mockResolvedValue(found);
  render(<NextSetupStep />);
  await act(async () => {});
  const press = (name: string) =>
    act(async () => void fireEvent.click(screen.getByRole('button', { name })));

  kez.stardewInstall.mockRejectedValueOnce(new Error('SMAPI_NETWORK_FAILED: fetch failed'));
  await press("Install SMAPI + Kez's helper");
  expect(screen.getByRole('alert').textContent).toMatch(/^Couldn't download SMAPI/);
  kez.stardewInstall.mockResolvedValueOnce({ ...found, ready: true });
  await press("Install SMAPI + Kez's helper");

  const message = 'GAME_NOT_INSTALLED: Stardew Valley was not found on this computer.';
  kez.stardewLaunch.mockResolvedValueOnce({ launched: false, via: 'none', message });
  await press('Launch Stardew Valley (with Kez)');
  screen.getByText('Stardew Valley was not found on this computer.');
  await act(async () =>
    kez.push('onWorldState', { game: 'stardew', kind: 'game_running_no_save' }),
  );
  screen.getByText(/^Stardew Valley is running\. Load the farm/);
  expect(screen.queryByRole('button')).toBeNull();
});

test('offers nothing for a game that is too old, but names the version that it needs', async () => {
  const old = { ...found, gameVersion: '1.6.8', versionOk: false };
  kez.stardewInstallState.mockResolvedValue(old);
  render(<NextSetupStep />);
  await screen.findByText(/^This Stardew Valley is too old for Kez. Update the game to \d/);
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual([
    'Check again',
  ]);
});
