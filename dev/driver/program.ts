import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { MINECRAFT_PATH } from '../cloud/minecraft';
import { ROBLOX_PATH } from '../cloud/roblox';
import { type Cloud, startCloud } from '../cloud/server';
import { waitMs } from '../waitMs';
import { debugAddress } from './debugAddress';
import { killAllOn, lastingOn, usageOn } from './processes';

const MS_TO_START = 40_000;
/** A browser that is just ending may never answer. */
const MS_TO_CONNECT = 6000;
const MS_TO_OPEN = 20_000;
const MS_TO_END = 15_000;
/** What a page is waited for to show or to let happen. */
export const MS_TO_ACT = waitMs(60_000);

/** A part of the address that the main window's page has in the browser. */
const MAIN_WINDOW = 'interface.kez-page';

const running = new Set<ChildProcess>();
process.prependListener('exit', () => {
  for (const child of running) child.kill('SIGKILL');
});

export interface ProgramOptions {
  /** The file of `tests/programs` that the main process begins with, where it isn't Kez's own. */
  variant?: string;
  args?: string[];
  env?: NodeJS.ProcessEnv;
  /** Begins as the program does for everybody: with the first run, or the sign-in. */
  newcomer?: boolean;
  /** The window to wait for, where it isn't the main one: its title or a part of its address. */
  window?: string;
  /** The cloud of another program, which both use then; this one leaves it open at its end. */
  cloud?: Cloud;
  /** Lays files into the user-data folder, and answers into the cloud, before the first start. */
  prepare?: (userData: string, cloud: Cloud) => void | Promise<void>;
}

/** The built program, without a visible window, on a home folder and a local cloud of its own. */
export class Program {
  /** All that the program has printed, over all its starts. */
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
    const home = await mkdtemp(join(tmpdir(), 'kez-home-'));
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

  /** The main process. */
  get pid(): number | undefined {
    return this.child?.pid;
  }

  /** The page of a window, by its title or a part of its address, once it has loaded; by default the main one's. */
  async window(name = MAIN_WINDOW): Promise<Page> {
    const late = AbortSignal.timeout(MS_TO_OPEN);
    return findPage(this.page.context(), name, late).catch(() => {
      throw this.error(`opened no window called '${name}'`);
    });
  }

  /** What all its processes have taken so far. */
  usage = () => usageOn(this.home);

  /** The page of a companion's room on the desktop, which another process of the program shows. */
  room(): Promise<Page> {
    return connect(`${this.debugFile}-2`, 'kezlink-host', AbortSignal.timeout(MS_TO_START));
  }

  /** Starts the program on its folder again, after `quit` or `kill`. */
  async start(): Promise<void> {
    await rm(this.debugFile, { force: true });
    const env = { BROWSER_SHELL_DEBUG_FILE: this.debugFile };
    this.child = this.launch(this.options.args, env);
    await this.awaitWindow(this.options.window);
  }

  /** Goes on with the run of the program that follows this one when `act` makes it relaunch. */
  async follow(act: () => Promise<unknown>, window?: string): Promise<void> {
    const { page } = this;
    await rm(this.debugFile);
    await act().catch((error) => {
      // The click that ends a page may not hear that it was heard.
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
        sleep(MS_TO_START, undefined, settled).then(() => fail('no window opened')),
      ]);
    } catch (error) {
      throw this.error(`did not start: ${(error as Error).message}`);
    } finally {
      settled.abort();
    }
  }

  /** Leaves what the program prints from now on to nobody, as a terminal does that is closed. */
  stopReading(): void {
    this.child?.stdout?.destroy();
    this.child?.stderr?.destroy();
  }

  /** Waits until neither the program nor one that it started in its place is running. */
  private async allEnded(): Promise<number | null> {
    const code = this.child ? await exit(this.child) : null;
    await lastingOn(this.home, MS_TO_START, 500);
    return code;
  }

  /** Launches the program once more while it runs; gives that launch's exit code. */
  startAgain(...args: string[]): Promise<number | null> {
    return exit(this.launch(args));
  }

  /** Asks the program to quit and gives its exit code. Everything that it started must end too. */
  quit(): Promise<number | null> {
    return this.endWith('SIGTERM');
  }

  /** Ends the program as a crash of its main process would. */
  kill(): Promise<number | null> {
    return this.endWith('SIGKILL');
  }

  async restart(): Promise<void> {
    await this.quit();
    await this.start();
  }

  /** Ends the program in whatever state it is, and removes its folder and its cloud. */
  async end(): Promise<void> {
    this.child?.kill('SIGKILL');
    await killAllOn(this.home);
    if (!this.options.cloud) await this.cloud.close();
    await rm(this.home, { recursive: true, force: true });
  }

  private async endWith(signal: NodeJS.Signals): Promise<number | null> {
    const running = this.child;
    this.child = this.shownPage = undefined;
    // A program that took the place of the one we started isn't our child: its lock names it.
    if (!running?.kill(signal)) process.kill(await lockOwner(this.userData), signal);
    const lasting = await lastingOn(this.home, MS_TO_END);
    if (lasting.length) throw this.error(`left processes behind after ${signal}: ${lasting}`);
    return running ? exit(running) : null;
  }

  private launch(args: string[] = [], env: NodeJS.ProcessEnv = {}): ChildProcess {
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
        BROWSER_SHELL_OWNER: `${process.pid}`,
        ...this.cloud.env,
        KEZ_MINECRAFT_SERVICES: this.cloud.apiUrl + MINECRAFT_PATH,
        KEZ_ROBLOX_URL: this.cloud.apiUrl + ROBLOX_PATH,
        // Any free one: the game knows five, and more programs than that may run beside each other.
        KEZ_DST_PORT: '0',
        ...(!this.options.newcomer && { KEZ_DEV_AT_HOME: '1' }),
        ...this.options.env,
        ...env,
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

/** Each run of a program that relaunches has a browser of its own: the last one shows the window. */
export async function connect(
  debugFile: string,
  window: string,
  signal: AbortSignal,
): Promise<Page> {
  for (;;) {
    try {
      const address = await debugAddress(debugFile, signal);
      const browser = await chromium.connectOverCDP(address, { timeout: MS_TO_CONNECT });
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
      // A page that is on its way to an address has no title yet.
      const title = await page.title().catch(() => '');
      if (title !== name && !page.url().includes(name)) continue;
      const loaded = page.waitForLoadState().then(
        () => true,
        () => false, // it has closed meanwhile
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
