import { readdirSync, rmSync, writeFileSync } from 'node:fs';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { app, session } from 'electron';
import { expect, test, vi } from 'vitest';
import { freshUserData } from '../profile/freshUserData';
import { userDataRoot } from '../profile/scope';
import { onProfileEnd } from '../service/endings';
import { sleepSync } from '../service/pause';
import { finishReset } from './erase';
import { runFactoryReset } from './factoryReset';

vi.mock('node:fs', { spy: true });
vi.mock('../service/pause', { spy: true });

vi.mock('electron', async () => {
  const { EventEmitter } = await import('node:events');
  return {
    app: Object.assign(new EventEmitter(), { setPath() {}, relaunch: vi.fn(), exit: vi.fn() }),
    session: { defaultSession: { clearData: vi.fn(async () => {}) } },
  };
});
freshUserData();

test('keeps the device’s id, and deletes even what running work writes at its end', async () => {
  const file = (name: string) => join(userDataRoot(), name);
  for (const name of ['device-id.json', 'signup-attempts.json', 'session.bin']) {
    writeFileSync(file(name), '');
  }
  onProfileEnd('chat', async () => {
    await sleep(20);
    await mkdir(file('profiles/local'), { recursive: true });
    await writeFile(file('profiles/local/last-words.json'), '');
  });
  vi.mocked(app.exit).mockImplementation(() => {
    writeFileSync(file('boot-state.json'), '');
    app.emit('quit');
  });
  await runFactoryReset();
  expect(readdirSync(userDataRoot())).toEqual(['device-id.json', 'signup-attempts.json']);
  expect(session.defaultSession.clearData).toHaveBeenCalled();
  expect(app.relaunch).toHaveBeenCalled();
  expect(app.exit).toHaveBeenCalledWith(0);
});

test('waits for all files that Windows keeps open together, and not for each', async () => {
  const locked = ['Local Storage', 'Network', 'lockfile'];
  for (const name of [...locked, 'session.bin']) writeFileSync(join(userDataRoot(), name), '');
  const { rmSync: remove } = await vi.importActual<typeof import('node:fs')>('node:fs');
  vi.mocked(rmSync).mockImplementation((path, options) => {
    if (locked.some((name) => `${path}`.endsWith(name))) throw new Error('EBUSY');
    remove(path, options);
  });
  const waited = vi.mocked(sleepSync).mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await runFactoryReset();
  expect(readdirSync(userDataRoot())).toEqual(locked);
  expect(waited.mock.calls.reduce((sum, [ms]) => sum + ms, 0)).toBeLessThan(3000);
});

test('the next start deletes the file that another program had open, and no others', async () => {
  const chats = join(userDataRoot(), 'profiles/local/memory');
  for (const id of ['amy', 'bea', 'cleo']) {
    await mkdir(join(chats, id), { recursive: true });
    writeFileSync(join(chats, id, 'chat.jsonl'), '');
  }
  const locked = join(chats, 'amy', 'chat.jsonl');
  const { rmSync: remove } = await vi.importActual<typeof import('node:fs')>('node:fs');
  vi.mocked(rmSync).mockImplementation((path, options) => {
    // The real one deletes nothing that follows the file, not even in other folders.
    if (locked.startsWith(`${path}`)) throw new Error('EBUSY');
    remove(path, options);
  });
  vi.mocked(sleepSync).mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await runFactoryReset();
  expect(readdirSync(chats, { recursive: true })).toEqual(['amy', 'amy/chat.jsonl']);

  vi.mocked(rmSync).mockImplementation(remove);
  finishReset(userDataRoot());
  expect(readdirSync(userDataRoot())).toEqual([]);
  // Later starts must keep what the user has now.
  await mkdir(chats, { recursive: true });
  finishReset(userDataRoot());
  expect(readdirSync(userDataRoot())).toEqual(['profiles']);
});
