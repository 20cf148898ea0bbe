import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { request } from 'node:http';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { text } from 'node:stream/consumers';

const FRAMES_A_SECOND = 30;
/** The ports at which the mod looks for Kez. */
const DISCOVERY = ['27424', '27425', '27426', '27427', '27428'];
/** A port at which nothing listens. */
const REFUSED = '1';

export const MOD_FOLDER = join(import.meta.dirname, '../../packs/dontstarve/kez');

/** Something that the game shows its players or writes into its log. */
export interface Shown {
  show: 'log' | 'bubble' | 'announcement' | 'chat' | 'error';
  text: string;
}

interface Options {
  /** The port of the test's own Kez. The mod finds it at the first port that it tries. */
  appPort: number;
  /** At 10, ten seconds pass in the game for each real one. Requests of the mod take real time. */
  speed?: number;
  /** Whether this is the cave world. */
  isCave?: boolean;
  /** The result of `Save()` from an earlier run. */
  save?: string;
}

type Line =
  | { ready: true }
  | { query: number; url: string; method: string; body?: string }
  | { done: true; result?: unknown; error?: string }
  | Shown;

/** Runs the mod in a stand-in for Don't Starve Together, which has only what the real game has. */
export class Game {
  /** Everything that was shown, the latest last. */
  readonly shown: Shown[] = [];
  private readonly waiting: ((line: { result?: unknown; error?: string }) => void)[] = [];
  private clock: NodeJS.Timeout | undefined;
  private isBusy = false;
  /** How many milliseconds have passed in the game. */
  time = 0;

  private constructor(
    private readonly lua: ReturnType<typeof spawn>,
    private readonly appPort: number,
  ) {}

  static async start({ appPort, speed = 1, isCave, save }: Options): Promise<Game> {
    const program = join(import.meta.dirname, 'game/main.lua');
    const lua = spawn(
      'lua5.1',
      [program, MOD_FOLDER, isCave ? 'cave' : 'forest', ...(save ? [save] : [])],
      {
        stdio: ['pipe', 'pipe', 'inherit'],
      },
    );
    const game = new Game(lua, appPort);
    await game.listen();
    game.clock = setInterval(() => game.play(speed), 1000 / FRAMES_A_SECOND);
    return game;
  }

  /** Runs Lua with the game's globals, and returns its result. */
  async run<Result = unknown>(lua: string): Promise<Result> {
    const { result, error } = await this.ask({ run: lua });
    if (error) throw new Error(error);
    return result as Result;
  }

  /** Returns the texts that were shown in this way. */
  texts(show: Shown['show']): string[] {
    return this.shown.filter((line) => line.show === show).map(({ text }) => text);
  }

  async stop(): Promise<void> {
    clearInterval(this.clock);
    this.lua.stdin?.end();
    if (this.lua.exitCode === null) await once(this.lua, 'exit');
  }

  /** Plays some frames, unless the game is still busy with earlier ones. */
  private async play(frames: number): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    await this.send({ frames });
    this.time += (frames * 1000) / FRAMES_A_SECOND;
    this.isBusy = false;
  }

  private ask(command: object) {
    return new Promise<{ result?: unknown; error?: string }>((resolve) => {
      this.waiting.push(resolve);
      if (this.lua.stdin?.writable) this.lua.stdin.write(`${JSON.stringify(command)}\n`);
    });
  }

  /** Sends a command. Errors in the mod's own tasks are in `shown`. */
  private async send(command: object): Promise<void> {
    const { error } = await this.ask(command);
    if (error) this.shown.push({ show: 'error', text: error });
  }

  private listen(): Promise<void> {
    return new Promise((resolve, reject) => {
      this.lua.once('exit', (code) => reject(new Error(`the game ended with ${code}`)));
      if (!this.lua.stdout) throw new Error('the game is mute');
      createInterface({ input: this.lua.stdout }).on('line', (words) => {
        const line: Line = JSON.parse(words);
        if ('ready' in line) resolve();
        else if ('query' in line) this.carry(line);
        else if ('done' in line) this.waiting.shift()?.(line);
        else this.shown.push(line);
      });
    });
  }

  /** Forwards a request of the mod to the server at that port. */
  private carry({ query: reply, url, method, body }: Extract<Line, { query: number }>): void {
    const to = new URL(url);
    if (DISCOVERY.includes(to.port)) {
      to.port = to.port === DISCOVERY[0] ? String(this.appPort) : REFUSED;
    }
    const fail = () => void this.send({ reply, ok: false, status: 0 });
    request(to, { method, agent: false }, async (response) => {
      const body = await text(response).catch(() => '');
      void this.send({ reply, ok: true, status: response.statusCode, body });
    })
      .on('error', fail)
      .end(body);
  }
}
