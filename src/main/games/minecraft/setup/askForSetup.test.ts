import { rm } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { loadConfig, updateConfig } from '../../../config/store';
import { setupState } from '../installs/setupState';
import { minecraft, playersMinecraft } from '../testMinecraft';
import { askForSetupOnce } from './askForSetup';

playersMinecraft();

interface Somebody {
  name: string;
  hasGame?: boolean;
  hasRunOnce?: boolean;
}

test.each<[string, Somebody, boolean]>([
  ['a player whose name is known', { name: 'Sam' }, true],
  ['somebody still unknown', { name: ' ' }, false],
  ['somebody without Minecraft', { name: 'Sam', hasGame: false }, false],
  ['a player where it has run', { name: 'Sam', hasRunOnce: true }, false],
])('offers setup to %s: %j', async (_who, { name, hasGame = true, hasRunOnce = false }, asks) => {
  if (!hasGame) await rm(minecraft(), { recursive: true });
  await setupState.change((state) => ({ ...state, hasRunOnce }));
  await updateConfig((config) => ({ ...config, preferred_name: name }));
  await askForSetupOnce();
  expect((await loadConfig()).skin_setup_pending).toBe(asks);
});
