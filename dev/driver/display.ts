import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import type { Keyboard } from 'x11';
import { aptInstall, mayInstall, succeeds } from '../apt';
import { MS_TO_ACT } from './program';
import { Sound } from './sound';
import { manageWindows } from './windowManager';

const LOG = '.cache/display.log';
const PACKAGES = 'xvfb pulseaudio pulseaudio-utils';
const isInstalled = () => succeeds('command -v Xvfb && command -v pulseaudio && command -v paplay');

/**
 * Installs what a virtual display needs, if possible. Returns the reason if it is still missing.
 */
export function missingDisplay(): string | undefined {
  if (isInstalled()) return undefined;
  if (!mayInstall()) return `this needs ${PACKAGES}: sudo apt-get install -y ${PACKAGES}`;
  return aptInstall(PACKAGES, LOG) && isInstalled()
    ? undefined
    : `${PACKAGES} could not be installed; ${LOG} tells why`;
}

/** The key codes on every virtual display. */
const KEYS = { Control: 37, Shift: 50, Escape: 9 };
const [PRESS, RELEASE, MOVE] = [2, 3, 6];

/** A helper for `KEZ_INPUT_HELPER`, with which companions use such a display. */
export const INPUT_HELPER = join(import.meta.dirname, '../x11Input/helper.mjs');

/** An invisible and silent display, with real windows that a program can list and capture. */
export class Display {
  private readonly windows: ShownWindow[] = [];

  private constructor(
    private readonly server: ChildProcess,
    private readonly name: string,
    private readonly keyboard: Keyboard,
    readonly sound: Sound,
  ) {}

  static async open(width = 1600, height = 900): Promise<Display> {
    const missing = missingDisplay();
    if (missing) throw new Error(missing);
    const screen = ['-screen', '0', `${width}x${height}x24`];
    // The server ends with its last client, even if a test is killed.
    const server = spawn('Xvfb', ['-displayfd', '1', ...screen, '-nolisten', 'tcp', '-terminate'], {
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    process.on('exit', () => server.kill());
    const [number] = await once(server.stdout, 'data');
    const name = `:${String(number).trim()}`;
    return new Display(server, name, await manageWindows(name), await Sound.open());
  }

  /** The environment for a program that should use this display. */
  get env(): NodeJS.ProcessEnv {
    return { DISPLAY: this.name, BROWSER_SHELL_HEADLESS: '0', ...this.sound.env };
  }

  /** Opens a window of another program, with a page in it. */
  async show(title: string, html = ''): Promise<ShownWindow> {
    const window = await ShownWindow.open(title, html, this.env);
    this.windows.push(window);
    return window;
  }

  /** Presses keys together, like a user. */
  press(...keys: (keyof typeof KEYS)[]): void {
    for (const key of keys) this.keyboard.FakeInput(PRESS, KEYS[key], 0, 0, 0, 0);
    for (const key of keys) this.keyboard.FakeInput(RELEASE, KEYS[key], 0, 0, 0, 0);
  }

  /** Moves the pointer, like a user. */
  movePointer(x: number, y: number): void {
    this.keyboard.FakeInput(MOVE, 0, 0, 0, x, y);
  }

  async end(): Promise<void> {
    await Promise.all(this.windows.map((window) => window.close()));
    await this.sound.end();
    if (this.server.kill()) await once(this.server, 'exit');
  }
}

/** A window of another program. Tests can read and change its page. */
export class ShownWindow {
  private constructor(
    readonly page: Page,
    private readonly context: BrowserContext,
    private readonly folder: string,
  ) {}

  static async open(title: string, html: string, env: NodeJS.ProcessEnv): Promise<ShownWindow> {
    const folder = await mkdtemp(join(tmpdir(), 'kez-window-'));
    const context = await chromium.launchPersistentContext(folder, {
      executablePath: process.env.BROWSER_SHELL_CHROMIUM ?? '/usr/bin/chromium',
      headless: false,
      viewport: null,
      env: { ...process.env, ...env } as Record<string, string>,
      args: [
        '--no-sandbox',
        '--test-type',
        '--app=data:text/html,',
        '--window-size=800,600',
        '--window-position=0,0',
      ],
    });
    context.setDefaultTimeout(MS_TO_ACT);
    const [page] = context.pages();
    const window = new ShownWindow(page as Page, context, folder);
    await window.paint(html);
    await window.rename(title);
    return window;
  }

  /** Shows another page with the same title. */
  async paint(html: string): Promise<void> {
    const title = await this.page.title();
    await this.page.setContent(html);
    await this.rename(title);
  }

  rename(title: string): Promise<void> {
    return this.page.evaluate((title) => {
      document.title = title;
    }, title);
  }

  async close(): Promise<void> {
    await this.context.close();
    await rm(this.folder, { recursive: true, force: true });
  }
}
