// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { DetectedInstalls, McExtras } from '#shared/minecraft/installs';
import { testKez } from '../../link/testKez';
import { useDataStore } from '../../stores/dataStore';
import { savePreferences } from '../../stores/preferences';
import { useInstalls } from './installs';
import { McLaunchPanel } from './McLaunchPanel';
import { lunar, ready, vanilla } from './testInstalls';
import { useWizard } from './wizard/wizardStore';

vi.mock('../../link/kez', () => import('../../link/testKez'));

const kez = testKez({
  gamePackState: async () => ({ kind: 'ready', root: '' }),
  saveConfig: async () => {},
});
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
const nothing: McExtras = { others: [], bedrock: false, launcherInstalled: false };
const other = { label: '', mc_version: null, loader: null };

const showWorld = (kind: string, versionName = '1.21.4') =>
  act(() => kez.push('onWorldState', { game: 'minecraft', kind, versionName } as never));

beforeEach(() => {
  showWorld('closed');
  kez.wizardPromptShown.mockResolvedValue({ shown: true });
  useInstalls.setState({ installs: null, extras: null });
  useDataStore.setState({ summons: {} });
});

async function show(found: Partial<DetectedInstalls>) {
  kez.detectMcInstalls.mockResolvedValue({ installs: [], extras: nothing, ...found });
  render(<McLaunchPanel characterId="juk" />);
  expect(button('Launch').disabled).toBe(true);
  await act(async () => {});
}

test.each<[Partial<DetectedInstalls>, RegExp]>([
  [{}, /Install Minecraft Java Edition/],
  [{ extras: { ...nothing, bedrock: true } }, /only has Bedrock Edition/],
  [{ extras: { ...nothing, launcherInstalled: true } }, /hasn't been played on this computer/],
  [{ installs: [vanilla] }, /Set up a Kez-ready Minecraft/],
])('with %j the setup begins with what is missing', async (found, text) => {
  await show(found);
  fireEvent.click(button('Set up'));
  screen.getByText(text);
});

test('with another launcher, the companion can join, but without skins', async () => {
  const others = (['prism', 'modrinth', 'prism'] as const).map((launcher) => ({
    ...other,
    launcher,
  }));
  await show({ extras: { ...nothing, others } });
  expect(button('Launch').disabled).toBe(false);
  fireEvent.click(button('How do I set up launch?'));
  screen.getByText(/found in Prism Launcher, Modrinth App\./);
});

test('if a world is open, the companion can join, and the setup isn’t offered', async () => {
  kez.wizardPromptShown.mockResolvedValue({ shown: false });
  kez.getWizardState.mockResolvedValue({ hasRunOnce: false } as never);
  kez.worldCheckNow.mockResolvedValueOnce({
    game: 'minecraft',
    kind: 'open',
    versionName: '1.21.4',
  });
  showWorld('open');
  kez.detectMcInstalls.mockResolvedValue({ installs: [vanilla], extras: nothing });
  render(<McLaunchPanel characterId="juk" />);
  expect(button('Launch').disabled).toBe(false);
  await act(async () => {});
  expect(button('Launch').disabled).toBe(false);
  expect(useWizard.getState().step).toBeNull();
  showWorld('open', '99.1');
  button('Set up');
});

test('if Kez can’t set up any install, the companion can still join', async () => {
  await show({ installs: [lunar] });
  fireEvent.click(button('How do I set up launch?'));
  screen.getByText(/found in Lunar Client\./);
  cleanup();
  useInstalls.setState({ installs: null });
  const forge = { ...lunar, kind: 'curseforge', loader: 'forge' } as const;
  await show({ installs: [forge] });
  expect(button('Launch').disabled).toBe(false);
});

test('the setup can be dismissed, and an install that is ready can be started from the panel', async () => {
  await show({ installs: [vanilla] });
  fireEvent.click(button('Set up'));
  await act(async () => fireEvent.click(button('Do not show again')));
  expect(button('Launch').disabled).toBe(false);
  expect(screen.queryByRole('button', { name: 'Start Minecraft' })).toBeNull();
  await act(async () => void (await savePreferences({ mc_setup_dismissed: false })));
  act(() => useInstalls.setState({ installs: [ready] }));
  fireEvent.click(button('Close'));
  button('Start Minecraft');
  showWorld('open', '99.1');
  expect(screen.queryByRole('button', { name: 'Start Minecraft' })).toBeNull();
  screen.getByText(/on Minecraft 99\.1, which Kez cannot join yet/);
});

test('if the companion can’t join, the panel with the Launch button says why', async () => {
  await show({ installs: [ready] });
  const status = { characterId: 'juk', game: 'minecraft' } as const;
  const pushStatus = (more: object) =>
    act(() => kez.push('onStatus', { ...status, ...more } as never));
  pushStatus({ kind: 'connecting', stage: 'joining' });
  expect(button('Joining your world...').getAttribute('aria-disabled')).toBe('true');
  pushStatus({ kind: 'error', error: 'BOT_START_TIMEOUT' });
  expect(screen.getByRole('alert').textContent).toMatch(/Press Launch to try again/);
  expect(screen.queryByRole('button', { name: 'Which versions?' })).toBeNull();
  pushStatus({ kind: 'error', error: 'UNSUPPORTED_MC_VERSION' });
  button('Which versions?');

  pushStatus({ kind: 'error', error: 'LAN_NOT_OPEN' });
  screen.getByRole('alert');
  showWorld('open');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('the setup is offered once, and only if there is an install for it', async () => {
  kez.wizardPromptShown.mockImplementation(async (action) => ({ shown: action === 'set' }));
  kez.getWizardState.mockResolvedValue({ hasRunOnce: false } as never);
  await show({});
  expect(useWizard.getState().step).toBeNull();
  cleanup();
  // She may be joining before the user opens the game's panel.
  const comes = { kind: 'connecting', characterId: 'juk', game: 'minecraft' } as const;
  useDataStore.setState({ summons: { juk: comes } });
  kez.detectMcInstalls.mockResolvedValue({ installs: [vanilla], extras: nothing });
  render(<McLaunchPanel characterId="juk" />);
  await act(async () => {});
  expect(useWizard.getState().step).toBeNull();
  cleanup();
  useInstalls.setState({ installs: null });
  useDataStore.setState({ summons: {} });
  await show({ installs: [vanilla] });
  expect(useWizard.getState().step).toBe('welcome');
  expect(kez.wizardPromptShown).toHaveBeenCalledWith('set');
});
