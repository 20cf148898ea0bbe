import { once } from 'node:events';
import { expect, test, vi } from 'vitest';
import { browser } from './browser';
import { file, serve, windowWith } from './fixture';
import { ipcMain } from './main';
import { attach } from './surface';

const preload = `
  let kept;
  const { contextBridge, ipcRenderer } = require('electron');
  contextBridge.exposeInMainWorld('api', {
    place: { list: [1, { two: 2 }] },
    ask: (...args) => ipcRenderer.invoke('ask', ...args),
    say: (...args) => ipcRenderer.send('say', ...args),
    keep: (listener) => { kept = listener },
    callKept: () => kept(),
    fail: () => { throw new TypeError('refused here') },
    onNews: (listener) => {
      const relay = (_event, ...news) => listener(...news);
      ipcRenderer.on('news', relay);
      return () => ipcRenderer.removeListener('news', relay);
    },
  });
`;

test('values are copied between page and main process with their types', async () => {
  const values = [
    undefined,
    null,
    Number.NaN,
    -0,
    12n,
    new Date(5),
    new Map([['key', new Set([1])]]),
    new Uint8Array([0, 255]),
    new Float32Array([0.5]),
    new Uint8Array([1, 2]).buffer,
    { nested: [{ $: 'dollar', missing: undefined }] },
  ];
  ipcMain.handle('ask', (_event, ...args) => {
    expect(args).toEqual(values);
    return args;
  });
  const window = windowWith(preload);
  await window.loadFile(file('values.html', ''));
  const kinds = await window.webContents.executeJavaScript(`
    const values = [
      undefined, null, NaN, -0, 12n, new Date(5), new Map([['key', new Set([1])]]),
      new Uint8Array([0, 255]), new Float32Array([0.5]), new Uint8Array([1, 2]).buffer,
      { nested: [{ $: 'dollar', missing: undefined }] },
    ];
    api.ask(...values).then((back) => back.map((value) => Object.prototype.toString.call(value)));
  `);
  expect(kinds).toEqual(values.map((value) => Object.prototype.toString.call(value)));
  ipcMain.removeHandler('ask');
});

test('a long text arrives whole', async () => {
  ipcMain.handle('ask', (_event, text) => text);
  const window = windowWith(preload);
  await window.loadFile(file('long.html', ''));
  const script = `const text = '.' + '🙂'.repeat(70_000); api.ask(text).then((back) => back === text)`;
  expect(await window.webContents.executeJavaScript(script)).toBe(true);
  ipcMain.removeHandler('ask');
});

test('the page gets the messages of errors', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  ipcMain.handle('ask', () => {
    throw new TypeError('not today');
  });
  const window = windowWith(preload);
  await window.loadFile(file('errors.html', ''));
  const messages = await window.webContents.executeJavaScript(`
    const failure = async (call) => { try { await call() } catch (error) { return error.message } };
    Promise.all([api.ask, api.fail, () => api.ask(() => {}, document), () => api.say(Symbol())].map(failure));
  `);
  expect(messages).toEqual([
    "Error invoking remote method 'ask': TypeError: not today",
    'refused here',
    'An object could not be cloned.',
    'An object could not be cloned.',
  ]);
  expect(log).toHaveBeenCalledOnce();
  log.mockRestore();
  ipcMain.removeHandler('ask');
});

test('the page has the frozen bridge before its first script, and nothing else of it', async () => {
  const message = once(ipcMain, 'say');
  const window = windowWith(preload);
  const page = `<script>api.say(Object.isFrozen(api.place.list), typeof require, typeof postToMain)</script>`;
  await window.loadFile(file('early.html', page));
  const [event, ...answer] = await message;
  expect(answer).toEqual([true, 'undefined', 'undefined']);
  expect(event.sender).toBe(window.webContents);
  expect(event.senderFrame).toBe(window.webContents.mainFrame);
  expect(event.senderFrame.url).toMatch(/^file:.*early\.html$/);
});

test('listeners get pushes until they unsubscribe', async () => {
  const window = windowWith(preload);
  await window.loadFile(
    file('news.html', `<script>const off = api.onNews((...news) => api.say(news))</script>`),
  );
  const first = once(ipcMain, 'say');
  window.webContents.send('news', 1, { two: new Uint8Array([2]) });
  expect((await first)[1]).toEqual([1, { two: new Uint8Array([2]) }]);

  await window.webContents.executeJavaScript('off()');
  window.webContents.send('news', 'unheard');
  const next = once(ipcMain, 'say');
  await window.webContents.executeJavaScript(`api.say('silence')`);
  expect((await next)[1]).toBe('silence');
});

test('a page keeps its listeners when the page before it is cleared away', async () => {
  const window = windowWith(preload, { nodeIntegrationInSubFrames: true });
  serve('inner.html', '');
  await window.loadURL(serve('outer.html', '<iframe src="inner.html"></iframe>'));
  const run = (script: string) => window.webContents.executeJavaScript(script);
  await run(`
    const frame = document.querySelector('iframe');
    for (const listener of [() => 1, () => 2]) frame.contentWindow.api.keep(listener);
    const oldPage = frame.contentDocument;
    frame.contentWindow.location.reload();
    new Promise((resolve) => { frame.onload = () => resolve() });
  `);
  await run('frame.contentWindow.api.keep(() => 5)');
  await collectGarbage();
  expect(await run('frame.contentWindow.api.callKept()')).toBe(5);
});

async function collectGarbage(): Promise<void> {
  const { targetInfos } = await (await browser()).browser.send('Target.getTargets');
  for (const { targetId, type } of targetInfos) {
    if (type !== 'page') continue;
    const { session } = await attach(targetId);
    await session.send('HeapProfiler.collectGarbage');
  }
}

test('a message names the frame that sent it', async () => {
  const message = once(ipcMain, 'say');
  const window = windowWith(preload, { nodeIntegrationInSubFrames: true });
  file('inner.html', `<script>api.say('inside')</script>`);
  await window.loadFile(file('outer.html', '<iframe src="inner.html"></iframe>'));
  const [event] = await message;
  expect(event.senderFrame).not.toBe(window.webContents.mainFrame);
  expect(event.senderFrame.parent).toBe(window.webContents.mainFrame);
  expect(event.senderFrame.url).toMatch(/inner\.html$/);
});

test('a page that hangs is reported, and so is its recovery', async () => {
  const window = windowWith(preload);
  await window.loadFile(file('hang.html', ''));
  vi.stubEnv('BROWSER_SHELL_HANG_MS', '200');
  const hung = once(window, 'unresponsive');
  window.webContents.executeJavaScript('const end = Date.now() + 700; while (Date.now() < end);');
  await new Promise(setImmediate);
  window.webContents.send('news');
  await hung;
  await once(window, 'responsive');
});
