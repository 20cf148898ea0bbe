import type { EventEmitter } from 'node:events';
import type { BrowserWindow, DesktopCapturerSource, SourcesOptions } from 'electron';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Display, missingDisplay, type ShownWindow } from './display';

const missing = missingDisplay();
const NO_PICTURE = { width: 0, height: 0 };

let display: Display;
let game: ShownWindow;
let shell: typeof import('../../platform/browser-shell/main');
let viewer: BrowserWindow;

beforeAll(async () => {
  if (missing) return;
  display = await Display.open();
  game = await display.show('A game', '<body style="background: #00f">');
  Object.assign(process.env, display.env);
  const { file, windowWith } = await import('../../platform/browser-shell/fixture');
  shell = await import('../../platform/browser-shell/main');
  viewer = windowWith();
  await viewer.loadFile(file('viewer.html', '<title>Viewer</title>'));
});
afterAll(async () => {
  if (missing) return;
  // Close the browser first, because it can't run without its display.
  const { endBrowser } = await import('../../platform/browser-shell/browser');
  await endBrowser();
  await display.end();
});

const sources = (options: Partial<SourcesOptions> = {}) =>
  shell.desktopCapturer.getSources({ types: ['window'], thumbnailSize: NO_PICTURE, ...options });

test.skipIf(missing)('a program can list and capture the windows of other programs', async () => {
  const all = await sources({
    types: ['window', 'screen'],
    thumbnailSize: { width: 160, height: 90 },
    fetchWindowIcons: true,
  });
  const looks = ({ id, name, thumbnail, appIcon }: DesktopCapturerSource) => [
    name,
    id.endsWith(':1') ? 'ours' : 'of others',
    thumbnail.getSize(),
    appIcon.isEmpty(),
  ];
  expect(all.map(looks)).toEqual([
    ['Viewer', 'ours', { width: 120, height: 90 }, false],
    ['A game', 'of others', { width: 120, height: 90 }, false],
    ['Entire screen', 'of others', { width: 160, height: 90 }, true],
  ]);
});

test.skipIf(missing)('a page captures only the window that the program chooses', async () => {
  const { defaultSession } = shell.session;
  const chosen = (await sources()).find(({ name }) => name === 'A game');
  const click = () => viewer.webContents.executeJavaScript('', true);
  const see = () =>
    viewer.webContents.executeJavaScript(`(async () => {
        const stream = await navigator.mediaDevices.getDisplayMedia({ video: true });
        const [track] = stream.getVideoTracks();
        const frames = new MediaStreamTrackProcessor({ track }).readable.getReader();
        const pen = new OffscreenCanvas(800, 600).getContext('2d');
        pen.drawImage((await frames.read()).value, 0, 0);
        track.stop();
        const [red, green, blue] = pen.getImageData(400, 300, 1, 1).data;
        return { id: track.label, isBlue: red < 9 && green < 9 && blue > 240 };
      })().catch(({ name }) => name)`);
  expect(await see()).toBe('InvalidStateError');
  await click();
  expect(await see()).toBe('NotAllowedError');
  defaultSession.setDisplayMediaRequestHandler((_request, answer) => answer({ video: chosen }));
  await click();
  expect(await see()).toEqual({ id: chosen?.id, isBlue: true });
  expect((await sources()).map(({ name }) => name).sort()).toEqual(['A game', 'Viewer']);
});

test.skipIf(missing)('a window can close while the focus moves', async () => {
  const window = new shell.BrowserWindow({ width: 200, height: 100 });
  await window.loadURL('data:text/html,<title>A note</title>');
  const uncaught = vi.fn();
  process.on('unhandledRejection', uncaught);
  const { webContents } = window;
  window.destroy();
  await expect.poll(async () => (await sources()).map(({ name }) => name)).not.toContain('A note');
  (webContents as unknown as EventEmitter).emit('window-changed', false);
  await sources();
  expect(uncaught).not.toHaveBeenCalled();
  process.off('unhandledRejection', uncaught);
});

test.skipIf(missing)('a shortcut works whichever window has the focus', async () => {
  const { globalShortcut } = shell;
  const pressed = vi.fn();
  expect(globalShortcut.register('Control+Shift+Escape', pressed)).toBe(true);
  await expect
    .poll(() => {
      display.press('Control', 'Shift', 'Escape');
      return pressed.mock.calls.length;
    })
    .toBeGreaterThan(0);
  expect(await game.page.title()).toBe('A game');
  globalShortcut.unregisterAll();
  expect(globalShortcut.isRegistered('Control+Shift+Escape')).toBe(false);
});

test.skipIf(missing)('one input has the sound of programs, and another the user', async () => {
  const listen = (label: string) =>
    viewer.webContents.executeJavaScript(`(async () => {
      const devices = await navigator.mediaDevices.enumerateDevices();
      const { deviceId } = devices.find((device) => device.label === '${label}');
      const stream = await navigator.mediaDevices.getUserMedia({
        audio: { deviceId: { exact: deviceId }, noiseSuppression: false, autoGainControl: false },
      });
      const context = new AudioContext();
      const meter = new AnalyserNode(context);
      new MediaStreamAudioSourceNode(context, { mediaStream: stream }).connect(meter);
      window.loudness${label} = () => {
        const samples = new Float32Array(meter.fftSize);
        meter.getFloatTimeDomainData(samples);
        return Math.max(...samples);
      };
    })()`);
  const loudness = (label: string) =>
    viewer.webContents.executeJavaScript(`loudness${label}()`) as Promise<number>;
  await listen('Loopback');
  await listen('Microphone');
  await game.page.evaluate(() => {
    const context = new AudioContext();
    const tone = new OscillatorNode(context);
    tone.connect(context.destination);
    tone.start();
  });
  await expect.poll(() => loudness('Loopback')).toBeGreaterThan(0.5);
  expect(await loudness('Microphone')).toBeLessThan(0.01);
  const speech = display.sound.say('hello there my friend');
  await expect.poll(() => loudness('Microphone'), { interval: 20 }).toBeGreaterThan(0.1);
  await speech;
});
