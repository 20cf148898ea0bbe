import { EventEmitter } from 'node:events';
import { inspect } from 'node:util';
import { type IpcMainInvokeEvent, ipcMain, type WebContents, type WebFrameMain } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { z } from 'zod';
import { CodedError, codeOf } from '#shared/codedError';
import { IpcChannel } from '#shared/ipc/contract';
import { handle, handleLate, listen } from './handle';
import { admitPage } from './pages';

const URL = 'file:///kez/index.html';
const onRequest = vi.spyOn(ipcMain, 'handle');
const openExternal = vi.fn(async () => {});
const load = vi.fn(async () => handle(IpcChannel.app.version, [], () => '1.2.3'));
const ready = vi.fn();

handle(IpcChannel.app.openExternal, [z.url()], openExternal);
handleLate(IpcChannel.app.version, 'request', [async () => {}, load]);
listen(IpcChannel.app.rendererReady, [], ready);

const pageAt = (url: string) =>
  Object.assign(new EventEmitter(), { mainFrame: { url } }) as unknown as WebContents;
const ours = pageAt(`${URL}#home`);
admitPage(ours, URL);
beforeEach(() => void vi.clearAllMocks());

const handlers = new Map(onRequest.mock.calls);

/** Calls a channel as a page's frame does. */
const call = async (
  channel: string,
  args: unknown[] = [],
  sender = ours,
  senderFrame: WebFrameMain | null = sender.mainFrame,
) => handlers.get(channel)?.({ sender, senderFrame } as IpcMainInvokeEvent, ...args);

test.each<[string, WebContents, WebFrameMain | null]>([
  ['another page', pageAt(URL), pageAt(URL).mainFrame],
  ['a frame in our page', ours, pageAt(URL).mainFrame],
  ['a frame that is gone', ours, null],
])('%s is refused', async (_who, sender, frame) => {
  const link = ['https://kez.example'];
  const refusal = 'not open to this page';
  await expect(call(IpcChannel.app.openExternal, link, sender, frame)).rejects.toThrow(refusal);
  await expect(call(IpcChannel.app.version, [], sender, frame)).rejects.toThrow(refusal);
  ipcMain.emit(IpcChannel.app.rendererReady, { sender, senderFrame: frame });
  await Promise.resolve();
  for (const answer of [openExternal, load, ready]) expect(answer).not.toHaveBeenCalled();
});

test('our own page is refused once it has navigated away', async () => {
  const page = pageAt(URL);
  admitPage(page, URL);
  expect(await call(IpcChannel.app.version, [], page)).toBe('1.2.3');
  Object.assign(page.mainFrame, { url: 'https://elsewhere.example/kez/index.html' });
  await expect(call(IpcChannel.app.version, [], page)).rejects.toThrow('not open to this page');
});

test('a handler receives the parsed arguments and the page', async () => {
  await call(IpcChannel.app.openExternal, ['https://kez.example', 'one too many']);
  expect(openExternal.mock.calls).toEqual([['https://kez.example', ours]]);
  await expect(call(IpcChannel.app.openExternal, ['no address'])).rejects.toThrow('Invalid URL');
  expect(openExternal).toHaveBeenCalledOnce();
});

/**
 * Returns the error that reaches the shell if a handler fails with `error`. The shell logs all of
 * it.
 */
function failureOf(error: unknown): Promise<Error> {
  openExternal.mockRejectedValueOnce(error);
  return call(IpcChannel.app.openExternal, ['https://kez.example']).catch((reason) => reason);
}

test('a failed call returns only the error’s message, without details of other requests', async () => {
  const cause = new Error('Bearer sk-1');
  const refused = Object.assign(new Error('HTTP 400', { cause }), { body: 'Bearer sk-1' });
  refused.name = 'Refusal';
  const failure = await failureOf(refused);
  expect(String(failure)).toBe('Error: HTTP 400');
  expect(inspect(failure)).not.toMatch(/sk-1|\n/);
});

test('an error in the program’s own code contains its location', async () => {
  const failure = await failureOf(new TypeError('x is not a function'));
  expect(inspect(failure)).toMatch(/x is not a function\n\s+at .*handle\.test/);
});

test('a page receives the code of a lost network', async () => {
  const lost = new TypeError('fetch failed', { cause: new CodedError('ECONNREFUSED') });
  expect(codeOf(new Error(`${await failureOf(lost)}`))).toBe('OUT_OF_REACH');
});
