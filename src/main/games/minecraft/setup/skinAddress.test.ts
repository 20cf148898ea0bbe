import { readFile, writeFile } from 'node:fs/promises';
import { expect, test, vi } from 'vitest';
import { scanMcInstalls } from '../installs/scan';
import { setupState } from '../installs/setupState';
import { minecraft, playersMinecraft } from '../testMinecraft';
import { followSkinServer } from './skinAddress';
import { setSkinSource } from './skinSource';

vi.mock('./skinSource', { spy: true });

playersMinecraft();

const fileIn = (folder: string) => minecraft('kez/1.21.4', folder, 'CustomSkinLoader.json');
const settings = () => readFile(fileIn('CustomSkinLoader'), 'utf8');

test('skin mods are updated to a new port, or at the next start if that fails', async () => {
  await setSkinSource(minecraft('kez', '1.21.4'), 'http://127.0.0.1:54322');
  const enabledInstallIds = (await scanMcInstalls()).map(({ id }) => id);
  await setupState.change((state) => ({
    ...state,
    hasRunOnce: true,
    enabledInstallIds,
    lastSkinServerPort: 54322,
  }));
  const server = { baseUrl: 'http://127.0.0.1:40000', port: 40000 };

  vi.mocked(setSkinSource).mockRejectedValueOnce(new Error('EBUSY'));
  await followSkinServer(server);
  expect(await settings()).toContain(':54322/');
  // Some configs already have the new port, so restoring the old one is also a change.
  await followSkinServer({ baseUrl: 'http://127.0.0.1:54322', port: 54322 });
  expect(setSkinSource).toHaveBeenLastCalledWith(expect.anything(), 'http://127.0.0.1:54322');
  await followSkinServer(server);
  expect(await settings()).toContain(':40000/');
  expect((await setupState.read()).lastSkinServerPort).toBe(40000);
  vi.mocked(setSkinSource).mockClear();
  await followSkinServer(server);
  expect(setSkinSource).not.toHaveBeenCalled();

  // The player has removed our skin server.
  for (const folder of ['CustomSkinLoader', 'config/CustomSkinLoader']) {
    await writeFile(fileIn(folder), '{"loadlist": []}');
  }
  await followSkinServer({ ...server, port: 40001 });
  expect(await settings()).toBe('{"loadlist": []}');
});
