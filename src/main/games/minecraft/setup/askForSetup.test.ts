import { rm } from 'node:fs/promises';
import { expect, test } from 'vitest';
import { loadConfig, updateConfig } from '../../../config/store';
import { setupState } from '../installs/setupState';
import { minecraft, playersMinecraft } from '../testMinecraft';
import { askForSetupOnce } from './askForSetup';

playersMinecraft();

interface User {
  name: string;
  hasGame?: boolean;
  hasRunOnce?: boolean;
}

test.each<[string, User, boolean]>([
  ['a user with a name', { name: 'Sam' }, true],
  ['a user without a name', { name: ' ' }, false],
  ['a user without Minecraft', { name: 'Sam', hasGame: false }, false],
  ['a user who has run the setup before', { name: 'Sam', hasRunOnce: true }, false],
])(
  'offers the setup only where it helps: %s',
  async (_who, { name, hasGame = true, hasRunOnce = false }, asks) => {
    if (!hasGame) await rm(minecraft(), { recursive: true });
    await setupState.change((state) => ({ ...state, hasRunOnce }));
    await updateConfig((config) => ({ ...config, preferred_name: name }));
    await askForSetupOnce();
    expect((await loadConfig()).skin_setup_pending).toBe(asks);
  },
);
