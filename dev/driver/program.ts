import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import type { BrowserContext, Page } from 'playwright-core';
import { MINECRAFT_PATH } from '../cloud/minecraft';
import { ROBLOX_PATH } from '../cloud/roblox';
import { type Cloud, startCloud } from '../cloud/server';
import { waitMs } from '../waitMs';
import { connectBrowser } from './connect';
import { debugAddress } from './debugAddress';
import { killAllOn, remainingOn, usageOn } from './processes';

const MS_TO_START = 40_000;
const MS_TO_OPEN = 20_000;
const MS_TO_END = 15_000;
/** How long to wait for a page's description. A page that hangs never returns one. */
const MS_TO_DESCRIBE = 5000;
/** How long to wait for a page to show something or to become usable. */
export const MS_TO_ACT = waitMs(60_000);

/** The part of the address that identifies the main window's page. */
const MAIN_WINDOW = 'interface.kez-page';

const running = new Set<ChildProcess>();
process.prependListener('exit', () => {
  for (const child of running) child.kill('SIGKILL');
});

export interface ProgramOptions {
  /** A file of `tests/programs` that replaces the normal entry of the main process. */
  variant?: string;
  args?: string[];
  env?: NodeJS.ProcessEnv;
  /** Whether to start with the first run or the sign-in, instead of the home screen. */
  newcomer?: boolean;
  /**
   * The title or a part of the address of the window to wait for. By default, it is the main one.
   */
  window?: string;
  /** The cloud of another program, to share it. This program doesn't close it. */
  cloud?: Cloud;
  /** Writes files into the user-data folder and scripts the cloud, before the first start. */
  prepare?: (userData: string, cloud: Cloud) => void | Promise<void>;
}

/** A running Kez without visible windows, with its own home folder and local cloud. */
export class Program {
  /** The output of the program over all its starts. */
  log = '';
  readonly userData: string;
  private readonly debugFile: string;
  private child: ChildProcess | undefined;
  private shownPage: Page | undefined;

  private constructor(
    private readonly folder: string,
    private readonly home: string,
    readonly cloud: Cloud,
    private readonly options: ProgramOptions,
  ) {
    this.userData = join(home, '.config', 'Kez Dev');
    this.debugFile = join(home, 'devtools');
  }

  /** Starts the program that is installed in `folder`. */
  static async start(folder: string, options: ProgramOptions = {}): Promise<Program> {
    // A space and an umlaut, as in many people's names.
    const home = await mkdtemp(join(tmpdir(), 'Jörg Müller '));
    const program = new Program(folder, home, options.cloud ?? (await startCloud()), options);
    try {
      await mkdir(program.userData, { recursive: true });
      await options.prepare?.(program.userData, program.cloud);
      await program.start();
      return program;
    } catch (error) {
      await program.end();
      throw error;
    }
  }

  /** The main window's page. */
  get page(): Page {
    if (!this.shownPage) throw new Error('Kez is not running');
    return this.shownPage;
  }

  /** Returns what the main window's page shows, as screen readers get it. */
  describePage(): Promise<string> {
    const body = this.shownPage?.locator('body');
    return body?.ariaSnapshot({ timeout: MS_TO_DESCRIBE }).catch(String) ?? Promise.resolve('none');
  }

  /** The main process. */
  get pid(): number | undefined {
    return this.child?.pid;
  }

  /**
   * Returns the page of a window, once it has loaded. `name` is its title or a part of its address.
   */
  async window(name = MAIN_WINDOW): Promise<Page> {
    const late = AbortSignal.timeout(MS_TO_OPEN);
    return findPage(this.page.context(), name, late).catch(() => {
      throw this.error(`opened no window called '${name}'`);
    });
  }

  /** Returns what all its processes have used so far. */
  usage = () => usageOn(this.home);

  /** Returns the page of a companion's room on the desktop, which runs in another process. */
  room(): Promise<Page> {
    return connect(`${this.debugFile}-2`, 'kezlink-host', AbortSignal.timeout(MS_TO_START));
  }

  /** Starts the program again with the same data, after `quit` or `kill`. */
  async start(): Promise<void> {
    await rm(this.debugFile, { force: true });
    this.child = this.launch(this.options.args);
    await this.awaitWindow(this.options.window);
  }

  /** Runs `act`, which makes the program relaunch, and waits for the window of the new run. */
  async follow(act: () => Promise<unknown>, window?: string): Promise<void> {
    const { page } = this;
    await rm(this.debugFile);
    await act().catch((error) => {
      // A click that closes the page may be reported as failed.
      if (!page.isClosed()) throw error;
    });
    await this.awaitWindow(window);
  }

  private async awaitWindow(name = MAIN_WINDOW): Promise<void> {
    const settled = new AbortController();
    try {
      this.shownPage = await Promise.race([
        connect(this.debugFile, name, settled.signal),
        this.allEnded().then((code) => fail(`it ended with exit code ${code}`)),
        this.silence(settled.signal).then(() => fail('no window opened')),
      ]);
    } catch (error) {
      throw this.error(`did not start: ${(error as Error).message}`);
    } finally {
      settled.abort();
    }
  }

  /** Resolves once the program has written nothing for a while. It may start several times. */
  private async silence(signal: AbortSignal): Promise<void> {
    let before: string;
    do {
      before = this.log;
      await sleep(MS_TO_START, undefined, { signal });
    } while (this.log !== before);
  }

  /** Closes the program's output, like a terminal that is closed. */
  stopReading(): void {
    this.child?.stdout?.destroy();
    this.child?.stderr?.destroy();
  }

  /** Waits until the program and any replacement that it started have ended. */
  private async allEnded(): Promise<number | null> {
    const code = this.child ? await exit(this.child) : null;
    await remainingOn(this.home, MS_TO_START, 500);
    return code;
  }

  /** Launches the program a second time while it runs. Returns the exit code of that launch. */
  startAgain(...args: string[]): Promise<number | null> {
    return exit(this.launch(args));
  }

  /** Asks the program to quit, and returns its exit code. Fails if any of its processes stay. */
  quit(): Promise<number | null> {
    return this.endWith('SIGTERM');
  }

  /** Kills the main process, like a crash. */
  kill(): Promise<number | null> {
    return this.endWith('SIGKILL');
  }

  async restart(): Promise<void> {
    await this.quit();
    await this.start();
  }

  /** Kills the program, and removes its folder and its cloud. */
  async end(): Promise<void> {
    this.child?.kill('SIGKILL');
    await killAllOn(this.home);
    if (!this.options.cloud) await this.cloud.close();
    await rm(this.home, { recursive: true, force: true });
  }

  private async endWith(signal: NodeJS.Signals): Promise<number | null> {
    const running = this.child;
    this.child = this.shownPage = undefined;
    // A relaunched program isn't our child process, so take its id from the lock.
    if (!running?.kill(signal)) process.kill(await lockOwner(this.userData), signal);
    const remaining = await remainingOn(this.home, MS_TO_END);
    if (remaining.length) throw this.error(`left processes behind after ${signal}: ${remaining}`);
    return running ? exit(running) : null;
  }

  private launch(args: string[] = []): ChildProcess {
    const { PATH, TMPDIR, BROWSER_SHELL_CHROMIUM } = process.env;
    const main = join(this.folder, 'dist/main', `${this.options.variant ?? 'index'}.js`);
    const child = spawn(process.execPath, [main, ...args], {
      cwd: this.home,
      stdio: ['ignore', 'pipe', 'pipe'],
      env: {
        PATH,
        TMPDIR,
        BROWSER_SHELL_CHROMIUM,
        HOME: this.home,
        LANG: 'en_US.UTF-8',
        BROWSER_SHELL_HEADLESS: '1',
        BROWSER_SHELL_DEBUG_FILE: this.debugFile,
        BROWSER_SHELL_OWNER: `${process.pid}`,
        ...this.cloud.env,
        KEZ_MINECRAFT_SERVICES: this.cloud.apiUrl + MINECRAFT_PATH,
        KEZ_ROBLOX_URL: this.cloud.apiUrl + ROBLOX_PATH,
        // Use any free port: the mod knows only five, and more programs can run at once.
        KEZ_DST_PORT: '0',
        ...(!this.options.newcomer && { KEZ_DEV_AT_HOME: '1' }),
        ...this.options.env,
      },
    });
    running.add(child);
    child.on('exit', () => running.delete(child));
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', (text) => {
        this.log += text;
      });
    }
    return child;
  }

  private error(what: string): Error {
    return new Error(`Kez ${what}\n\nIts log:\n${this.log}`);
  }
}

/** Connects to a window. Retries, because a program that relaunches gets a new browser. */
export async function connect(
  debugFile: string,
  window: string,
  signal: AbortSignal,
): Promise<Page> {
  for (;;) {
    try {
      const address = await debugAddress(debugFile, signal);
      const browser = await connectBrowser(address);
      const [context] = browser.contexts();
      context?.setDefaultTimeout(MS_TO_ACT);
      if (context) return await findPage(context, window, signal);
    } catch (error) {
      if (signal.aborted) throw error;
    }
    await sleep(20, undefined, { signal });
  }
}

async function findPage(context: BrowserContext, name: string, signal: AbortSignal): Promise<Page> {
  for (;;) {
    for (const page of context.pages()) {
      // A page that is loading has no title yet.
      const title = await page.title().catch(() => '');
      if (title !== name && !page.url().includes(name)) continue;
      const loaded = page.waitForLoadState().then(
        () => true,
        () => false, // it has closed
      );
      if (await loaded) return page;
    }
    if (!context.browser()?.isConnected()) fail('the program has ended');
    await sleep(20, undefined, { signal });
  }
}

const lockOwner = async (userData: string): Promise<number> =>
  Number.parseInt(await readFile(join(userData, 'Singleton/owner'), 'utf8'), 10);

async function exit(child: ChildProcess): Promise<number | null> {
  if (child.exitCode === null && child.signalCode === null) await once(child, 'exit');
  return child.exitCode;
}

function fail(message: string): never {
  throw new Error(message);
}
