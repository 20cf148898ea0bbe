import { EventEmitter } from 'node:events';
import { mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { BrowserWindow } from 'electron';
import { beforeEach, expect, test, vi } from 'vitest';
import { updateConfig } from '../../config/store';
import { writeProgram } from '../../processes/testProgram';
import { freshUserData } from '../../profile/freshUserData';
import { userDataRoot } from '../../profile/scope';
import { type VelopackPaths, velopackPathsFor } from './installPaths';
import { updateScreenTexts } from './screenTexts';
import { launchApplyWithScreen } from './updateScreen';

class FakeWindow extends EventEmitter {
  visible = true;
  isVisible = () => this.visible;
  isDestroyed = () => false;
  getBounds = () => ({ x: 800, y: 475 });
  destroy = () => this.hide();
  hide(): void {
    this.visible = false;
  }
  show(): void {
    this.visible = true;
  }
}
let main: FakeWindow;
let splash: FakeWindow;

vi.mock('../../windows/splash', () => ({
  createSplashWindow: async () => {
    setImmediate(() => splash.emit('show'));
    return splash;
  },
}));
vi.mock('../../windows/splashFrames', () => ({
  renderSplashFrames: async (statuses: object) =>
    Object.fromEntries(Object.keys(statuses).map((name) => [name, Buffer.from('a picture')])),
}));

freshUserData();
beforeEach(() => {
  main = new FakeWindow();
  splash = new FakeWindow();
  vi.spyOn(BrowserWindow, 'getAllWindows').mockReturnValue([main as unknown as BrowserWindow]);
});

const UPDATE = { version: '1.5.0', packagePath: 'Kez.nupkg' };
/** A fake update tool: reports the overlay as shown, and records its arguments. */
const TOOL = `fs.writeFileSync('told', process.argv.join(' '));
fs.writeFileSync('packages/KezOverlay/shown', '');`;

function installWith(tool?: string): VelopackPaths {
  const paths = velopackPathsFor(join(userDataRoot(), 'Kez/current/Kez.exe'));
  if (!paths) throw new Error('no install');
  mkdirSync(paths.stageDir, { recursive: true });
  if (tool) writeProgram(paths.updateExe, tool);
  return paths;
}

test('replaces the window by the update screen, and hands it over to the update tool', async () => {
  await updateConfig((config) => ({ ...config, ui_language: 'zh' }));
  const install = installWith(TOOL);
  expect(await launchApplyWithScreen(install, UPDATE)).toBe(true);
  expect([main.visible, splash.visible]).toEqual([false, true]);

  const overlay = readFileSync(join(install.overlayDir, 'overlay.txt'), 'utf8');
  expect(overlay).toContain('x=800\ny=475\nslowAfterMs=8000\nframe.updating=updating.png\n');
  const names = Object.keys(updateScreenTexts('zh')).map((name) => `${name}.png`);
  expect(readdirSync(install.overlayDir)).toEqual(expect.arrayContaining(names));
  const toolArguments = () => readFileSync(join(install.root, 'told'), 'utf8');
  expect(await vi.waitFor(toolArguments)).toContain(`--noHooks --kezOverlay ${install.overlayDir}`);
});

test('shows the window again if the update tool doesn’t start', async () => {
  expect(await launchApplyWithScreen(installWith(), UPDATE)).toBe(false);
  expect([main.visible, splash.visible]).toEqual([true, false]);
});

test('a window may close while the update screen appears', async () => {
  splash.once('show', () => {
    vi.mocked(BrowserWindow.getAllWindows).mockReturnValue([]);
    main.hide = () => {
      throw new TypeError('Object has been destroyed');
    };
  });
  expect(await launchApplyWithScreen(installWith(TOOL), UPDATE)).toBe(true);
});

test('shows the remaining time of an update', () => {
  expect(updateScreenTexts('en')).toMatchObject({
    'eta-45': 'Updating… about 45 seconds left',
    'eta-60': 'Updating… about a minute left',
    'eta-120': 'Updating… about 2 minutes left',
    'eta-long': 'Updating… a few more minutes',
  });
  expect(updateScreenTexts('zh')['eta-10']).toBe('正在更新…大约还需 10 秒');
});
