// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { WizardInstallResult } from '#shared/minecraft/wizard';
import { testKez } from '../../../link/testKez';
import { lunar, ready, vanilla } from '../testInstalls';
import { SetupWizard } from './SetupWizard';
import { closeWizard, openWizard } from './wizardStore';

vi.mock('../../../link/kez', () => import('../../../link/testKez'));

const modded = { ...vanilla, id: 'cf-1', kind: 'curseforge', label: 'Cozy Mods' } as const;
const kez = testKez({
  getSkinServerUrl: async () => ({ baseUrl: 'http://127.0.0.1:54322' }),
  wizardCancel: async () => {},
});
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const titled = (name: string) => screen.findByRole('heading', { name });
const asked = () => kez.runWizardInstall.mock.lastCall?.[0];

beforeEach(() => {
  vi.clearAllMocks();
  kez.detectMcInstalls.mockResolvedValue({ installs: [vanilla, modded, lunar], extras: null });
  render(<SetupWizard />);
  act(() => openWizard());
});
afterEach(() => act(closeWizard));

/** Starts the setup of the selected installs. Returns a function that ends it with results. */
async function begin(pick = () => {}) {
  let settle = (_: { results: WizardInstallResult[] }) => {};
  kez.runWizardInstall.mockReturnValue(
    new Promise((resolve) => {
      settle = resolve;
    }),
  );
  press('Begin');
  await titled('Pick which installs to enable');
  pick();
  press('Continue');
  await titled('Setting up your installs');
  return (...results: WizardInstallResult[]) => act(async () => settle({ results }));
}

test('sets up the selected install in the chosen version, and then starts Minecraft', async () => {
  const settle = await begin(() => {
    const boxes = screen.getAllByRole<HTMLInputElement>('checkbox');
    expect(boxes.map(({ checked, disabled }) => [checked, disabled])).toEqual([
      [true, false],
      [true, false],
      [false, true],
    ]);
    for (const box of boxes.slice(0, 2)) fireEvent.click(box);
    expect(screen.getByRole('button', { name: 'Continue' })).toHaveProperty('disabled', true);
    fireEvent.click(boxes[0] as HTMLElement);
    fireEvent.change(screen.getByRole('combobox'), { target: { value: '1.20.4' } });
  });
  expect(asked()).toMatchObject({
    installIds: ['vanilla-1'],
    mcVersions: { 'vanilla-1': '1.20.4' },
  });
  act(() =>
    kez.push('onWizardProgress', {
      installId: vanilla.id,
      stage: 'fabric-downloading',
      pct: 46,
    }),
  );
  screen.getByRole('progressbar', { name: /Minecraft Launcher: .* 46%/ });
  await settle({ installId: vanilla.id, ok: true, installedMcVersion: '1.20.4' });
  await titled('All set');
  kez.startMinecraft.mockResolvedValue({ ok: false, reason: 'no_launcher', profileName: 'Kez' });
  press('Start Minecraft');
  await screen.findByText(/Open it yourself, pick "Kez" next to Play/);
  expect(kez.startMinecraft).toHaveBeenCalledWith({ mcVersion: '1.20.4' });
});

test('if one install fails, the wizard says what to do, and that the others are ready', async () => {
  const settle = await begin();
  expect(asked()).not.toHaveProperty('mcVersions');
  const error = 'WIZARD_PERMISSION_DENIED';
  const message = 'The folder is read-only.';
  await settle(
    { installId: vanilla.id, ok: true, installedMcVersion: '26.1' },
    { installId: modded.id, ok: false, error, message },
  );
  await titled("One install couldn't finish");
  screen.getByText(
    /Cozy Mods hit an error: The folder is read-only\. The other installs are ready/,
  );
  expect(screen.getAllByText(/The folder is read-only/)).toHaveLength(2);
  press('Continue anyway');
  await titled('Setup finished with issues');
});

test('if the setup can’t begin, the wizard says why, and that no install is ready', async () => {
  kez.getSkinServerUrl.mockRejectedValueOnce(new Error('SKIN_SERVER_PORT_TAKEN: 54322'));
  press('Begin');
  await titled('Pick which installs to enable');
  press('Continue');
  await screen.findByText(/Restart Kez to bring the skins back/);
  press('Continue anyway');
  await screen.findByText(/No install is ready yet/);
});

test('closing the wizard cancels its run, which doesn’t affect the next one', async () => {
  const settle = await begin();
  fireEvent.keyDown(window, { key: 'Escape' });
  expect(kez.wizardCancel).toHaveBeenCalledExactlyOnceWith(asked()?.sessionId);
  expect(screen.queryByRole('dialog')).toBeNull();
  act(() => openWizard());
  await settle({ installId: vanilla.id, ok: true });
  await titled('Set up Minecraft for Kez');
});

test('cancelling leads back to the selection, which shows what is ready, without an error', async () => {
  const settle = await begin();
  press('Cancel');
  kez.detectMcInstalls.mockResolvedValue({ installs: [ready, modded], extras: null });
  await settle(
    { installId: vanilla.id, ok: true, installedMcVersion: '1.21.4' },
    { installId: modded.id, ok: false, message: 'Cancelled.' },
  );
  await titled('Pick which installs to enable');
  screen.getByText(/Kez profiles already in your launcher: 1\.21\.4\./);
});

test('an instance of CurseForge has to be started in CurseForge', async () => {
  kez.detectMcInstalls.mockResolvedValue({ installs: [modded], extras: null });
  const settle = await begin();
  await settle({ installId: modded.id, ok: true });
  await titled('All set');
  screen.getByText(/^Start "Cozy Mods" in CurseForge/);
});

test('an install that was set up before keeps its version if Kez can still install it', async () => {
  const again = { ...vanilla, kez_versions: ['1.8.9', '1.20.4', '26.1'] };
  kez.detectMcInstalls.mockResolvedValue({ installs: [again], extras: null });
  await begin(() => screen.getByText(/^Sets up your "Kez 1\.20\.4" profile again\./));
  expect(asked()?.mcVersions).toEqual({ [vanilla.id]: '1.20.4' });
});

test('if no Minecraft is found, the wizard says so, and can look again', async () => {
  kez.detectMcInstalls.mockRejectedValueOnce(new Error('EACCES'));
  press('Begin');
  await titled("We couldn't find Minecraft");
  press('Try again');
  await titled('Pick which installs to enable');
});

test('the second click of a double click neither cancels nor starts the setup', async () => {
  const again = (name: string) =>
    fireEvent.click(screen.getByRole('button', { name }), { detail: 2 });
  kez.runWizardInstall.mockReturnValue(new Promise(() => {}));
  press('Begin');
  again('Cancel');
  await titled('Pick which installs to enable');
  again('Continue');
  expect(kez.runWizardInstall).not.toHaveBeenCalled();
  press('Continue');
  again('Cancel');
  await titled('Setting up your installs');
  expect(kez.wizardCancel).not.toHaveBeenCalled();
});
