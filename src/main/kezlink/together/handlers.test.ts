import { EventEmitter } from 'node:events';
import { ipcMain, type WebContents } from 'electron';
import { expect, test, vi } from 'vitest';
import { IpcChannel } from '#shared/ipc/contract';
import { testManifest, testState } from '#shared/rooms/testRoom';
import { admitPage } from '../../ipc/pages';
import type * as Rooms from '../rooms/rooms';
import './handlers';
import { togetherFor } from './session';

vi.mock('../rooms/rooms', async (original) => ({
  ...(await original<typeof Rooms>()),
  roomSource: { getRoom: async () => ({ manifest: testManifest(), state: testState() }) },
}));

const her = 'c0ffee00-0000-4000-8000-000000000001';
const URL = 'file:///kez/index.html';

test('the companion follows an editor until it closes or its page crashes', async () => {
  const page = Object.assign(new EventEmitter(), { mainFrame: { url: URL } });
  const sender = page as unknown as WebContents;
  admitPage(sender, URL);
  const sendPhase = (phase: string, token: string) =>
    ipcMain.emit(
      IpcChannel.kezlink.editorSession,
      { sender, senderFrame: sender.mainFrame },
      { phase, token, characterId: her },
    );
  sendPhase('open', 'token-1');
  await expect.poll(() => togetherFor(her)).toBeDefined();
  sendPhase('close', 'token-1');
  await expect.poll(() => togetherFor(her)).toBeUndefined();

  sendPhase('open', 'token-2');
  await expect.poll(() => togetherFor(her)).toBeDefined();
  page.emit('render-process-gone', {}, { reason: 'crashed' });
  await expect.poll(() => togetherFor(her)).toBeUndefined();
});
