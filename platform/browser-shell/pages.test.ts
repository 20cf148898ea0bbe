import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { pathToFileURL } from 'node:url';
import { expect, onTestFinished, test } from 'vitest';
import { browser } from './browser';
import { file, serve, windowWith } from './fixture';
import { protocol, session } from './main';

const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
  'base64',
);

async function listen(handler: Parameters<typeof createServer>[1]): Promise<string> {
  const server = createServer(handler).listen(0, '127.0.0.1');
  onTestFinished(() => void server.close());
  await once(server, 'listening');
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}

test('a listener can stop the page from navigating and from opening windows', async () => {
  const window = windowWith();
  const url = pathToFileURL(file('home.html', '<a href="away.html">a</a>')).href;
  file('away.html', 'away');
  await window.loadURL(url);
  const urls: string[] = [];
  window.webContents.on('will-navigate', (event, url) => {
    urls.push(url);
    event.preventDefault();
  });
  window.webContents.setWindowOpenHandler(({ url }) => {
    urls.push(url);
    return { action: 'deny' };
  });
  const opened = await window.webContents.executeJavaScript(
    `document.querySelector('a').click(); window.open('https://example.org/') === null`,
  );
  await expect
    .poll(() => urls.sort())
    .toEqual([url.replace('home', 'away'), 'https://example.org/']);
  expect(opened).toBe(true);
  expect(window.webContents.getURL()).toBe(url);
});

test('loading a missing page rejects, and is reported', async () => {
  const window = windowWith();
  const failed = once(window.webContents, 'did-fail-load');
  const path = file('there.html', '').replace('there', 'missing');
  await expect(window.loadFile(path)).rejects.toThrow(/ERR_FILE_NOT_FOUND \(-6\) loading 'file:/);
  const [, code, description, url, isMainFrame] = await failed;
  expect([code, description, url, isMainFrame]).toEqual([
    -6,
    'ERR_FILE_NOT_FOUND',
    pathToFileURL(path).href,
    true,
  ]);
});

test('a page of our own scheme can use that scheme, within its security policy', async () => {
  const policy = "default-src 'self'; img-src kez-test:";
  const home = serve('home.html', '<script>window.inline = true</script>', {
    'Content-Security-Policy': policy,
  });
  serve('beside.txt', 'beside');
  serve('red.png?v=1', PIXEL, { 'Content-Type': 'image/png' });
  const window = windowWith();
  await window.loadURL(home);
  const page = window.webContents;
  expect([page.getURL(), page.mainFrame.origin]).toEqual([home, 'kez-test://shelf']);
  const seen = await page.executeJavaScript(`(async () => {
    const read = (url) => fetch(url).then((answer) => answer.text()).catch(() => 'refused');
    const picture = new Image();
    picture.crossOrigin = 'anonymous';
    picture.src = 'kez-test://shelf/red.png?v=1';
    await picture.decode();
    const pen = document.createElement('canvas').getContext('2d');
    pen.drawImage(picture, 0, 0);
    return {
      beside: await read('beside.txt'),
      byName: await read('kez-test://shelf/beside.txt'),
      missing: await read('missing.txt'),
      elsewhere: await read('kez-test://other/beside.txt'),
      inline: window.inline ?? 'refused',
      colour: [...pen.getImageData(0, 0, 1, 1).data],
      picture: picture.src,
    };
  })()`);
  expect(seen).toEqual({
    beside: 'beside',
    byName: 'beside',
    missing: 'refused',
    elsewhere: 'refused',
    inline: 'refused',
    colour: [255, 0, 0, 127],
    picture: 'kez-test://shelf/red.png?v=1',
  });
});

test('the program can change the headers of a frame, and stop its navigation', async () => {
  const site = await listen((request, response) => {
    const isMoved = request.url === '/moved';
    response.writeHead(isMoved ? 302 : 200, {
      'X-Frame-Options': 'DENY',
      'Content-Type': 'text/html',
      ...(isMoved && { Location: '/elsewhere' }),
    });
    response.end('<a href="/next">next</a>');
  });
  session.defaultSession.webRequest.onHeadersReceived(
    { urls: [`${site}/popup/*`] },
    ({ responseHeaders = {}, resourceType }, callback) => {
      expect(resourceType).toBe('subFrame');
      const { 'X-Frame-Options': _, ...rest } = responseHeaders;
      callback({ responseHeaders: rest });
    },
  );
  const window = windowWith();
  const seen: unknown[] = [];
  const page = window.webContents;
  page.on('did-frame-navigate', (_event, url, code, _text, isMain) => {
    if (!isMain) seen.push(['shown', url, code]);
  });
  page.on('did-fail-provisional-load', (_event, _code, _text, url) => seen.push(['failed', url]));
  page.on('will-redirect', (event) => {
    seen.push(['redirect', event.url]);
    event.preventDefault();
  });
  await window.loadURL(serve('frames.html', `<iframe src="${site}/popup/card"></iframe>`));
  await expect.poll(() => seen).toEqual([['shown', `${site}/popup/card`, 200]]);
  const go = (path: string) =>
    page.executeJavaScript(`void (document.querySelector('iframe').src = '${site}${path}')`);
  await go('/moved');
  await expect.poll(() => seen.slice(1)).toEqual([['redirect', `${site}/elsewhere`]]);
  await go('/plain');
  await expect.poll(() => seen.slice(2)).toEqual([['failed', `${site}/plain`]]);
});

test('other pages keep the microphone if one may not use it, or closes', async () => {
  const [window, other] = [windowWith(), windowWith()];
  session.defaultSession.setPermissionCheckHandler((page) => page === window.webContents);
  onTestFinished(() => session.defaultSession.setPermissionCheckHandler(null));
  const microphone = () =>
    window.webContents.executeJavaScript(
      `navigator.permissions.query({ name: 'microphone' }).then(({ state }) => state)`,
    );
  await window.loadURL(serve('home.html', ''));
  await expect.poll(microphone).toBe('granted');
  await other.loadURL('data:text/html,');
  const targets = async () => {
    const { targetInfos } = await (await browser()).browser.send('Target.getTargets');
    return targetInfos.length;
  };
  const before = await targets();
  other.destroy();
  await expect.poll(targets).toBeLessThan(before);
  expect(await microphone()).toBe('granted');
});

test('a page whose process crashes is reported and can be loaded again', async () => {
  const window = windowWith();
  const path = file('fragile.html', '<title>whole</title>');
  await window.loadFile(path);
  const gone = once(window.webContents, 'render-process-gone');
  window.webContents.forcefullyCrashRenderer();
  expect((await gone)[1].reason).toBe('crashed');
  await window.loadFile(path);
  expect(await window.webContents.executeJavaScript('document.title')).toBe('whole');
});

test('the page follows the size and state of its window', async () => {
  const window = windowWith();
  const events: string[] = [];
  for (const name of ['hide', 'show', 'minimize', 'restore', 'maximize', 'unmaximize'] as const) {
    window.on(name as 'show', () => events.push(name));
  }
  window.setMinimumSize(300, 200);
  window.setSize(100, 400);
  await window.loadFile(file('size.html', ''));
  const look = () =>
    window.webContents.executeJavaScript('[innerWidth, innerHeight, document.visibilityState]');
  expect(await look()).toEqual([300, 400, 'visible']);
  window.hide();
  expect(await look()).toEqual([300, 400, 'hidden']);
  window.show();
  window.maximize();
  expect(await look()).toEqual([1920, 1080, 'visible']);
  window.unmaximize();
  window.minimize();
  window.restore();
  expect(events).toEqual(['hide', 'show', 'maximize', 'unmaximize', 'minimize', 'restore']);
  const picture = await window.capturePage();
  expect(picture.getSize()).toEqual({ width: 300, height: 400 });
  expect([...picture.toBitmap().subarray(-4)]).toEqual([255, 255, 255, 255]);
});

test('the program gets the whole request of a page to its schemes', async () => {
  protocol.handle('kez-echo', async (request) => {
    const received = `${request.headers.get('range')} ${await request.text()}`;
    return new Response(received, { headers: { 'Content-Type': 'text/html' } });
  });
  const window = windowWith();
  await window.loadURL('kez-echo://shelf/');
  const request = { method: 'POST', headers: { Range: 'bytes=2-' }, body: 'Grüße' };
  const answer = window.webContents.executeJavaScript(
    `fetch('/echo', ${JSON.stringify(request)}).then((answer) => answer.text())`,
  );
  expect(await answer).toBe('bytes=2- Grüße');
});

test('a page uses the full screen only if the program allows it', async () => {
  const permissions: string[] = [];
  session.defaultSession.setPermissionRequestHandler((_page, permission, answer) => {
    permissions.push(permission);
    answer(permission !== 'fullscreen');
  });
  onTestFinished(() => session.defaultSession.setPermissionRequestHandler(null));
  const window = windowWith();
  await window.loadURL(serve('film.html', '<p>film</p>'));
  const run = (code: string) => window.webContents.executeJavaScript(code, true);
  await run(`document.querySelector('p').requestFullscreen()`);
  await expect.poll(() => permissions).toContain('fullscreen');
  await expect.poll(() => run('document.fullscreenElement === null')).toBe(true);
});
