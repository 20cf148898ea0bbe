import { constants } from 'node:os';
import { fileURLToPath } from 'node:url';
import { app, utilityProcess } from 'electron';
import { codeOf } from '#shared/codedError';
import { type BotInit, type FromBot, FromBotSchema, type ToBot } from '#shared/games/botMessages';
import { keepEnd } from '../../processes/keepEnd';
import { startProcess } from '../../processes/startProcess';
import { loggerFor } from '../../service/log';
import { keepLog } from './botLog';

const log = loggerFor('kez/sup');

export const BOOT_TIMEOUT_MS = 90_000;
const STOP_TIMEOUT_MS = 10_000;

/** A bot's first message and its environment. */
export interface BotStart {
  init: BotInit;
  env: NodeJS.ProcessEnv;
}

/** How a bot ended, with the last lines of its output. */
export interface Exit {
  /** The exit code, or the number of the signal that ended it. */
  code: number | null;
  errors: string;
  output: string;
}

export interface BotProcess {
  /** Whether the bot started in time. Never settles if it ended first. */
  booted: Promise<boolean>;
  /** Settles once the bot has ended and its output was read. */
  exited: Promise<Exit>;
  post(message: ToBot): void;
  /** Asks the bot to leave the game. Kills it if it takes too long. */
  stop(): Promise<void>;
  kill(): void;
}

/** Starts the process that plays for a companion. */
export function startBot(
  { init, env }: BotStart,
  onMessage: (message: FromBot) => void,
): BotProcess {
  const { id } = init.character;
  const name = `kez-bot-${id}`;
  const { child, hello, exited, lastErrors, stop, kill } = startProcess({
    name,
    ms: BOOT_TIMEOUT_MS,
    start(onHello: (word: unknown) => void) {
      const child = utilityProcess.fork(botEntry(), [], { serviceName: name, stdio: 'pipe', env });
      child.on('message', (raw) => {
        const message = parseMessage(raw);
        if (message?.type === 'init-ack') onHello(message);
        if (message) onMessage(message);
      });
      return child;
    },
    askToEnd: (child) => child.postMessage({ type: 'stop' } satisfies ToBot),
    graceMs: STOP_TIMEOUT_MS,
    stage: 'bots',
  });
  const lastOutput = keepEnd(child.stdout);
  const endLog = keepLog(id, { stdout: child.stdout, stderr: child.stderr });
  const waitForExit = async (): Promise<Exit> => {
    const { code, signal } = await exited;
    await endLog();
    const number = constants.signals[signal as NodeJS.Signals] ?? null;
    return { code: code ?? number, errors: lastErrors(), output: lastOutput() };
  };
  const booted = hello.then(
    () => true,
    (error) => (codeOf(error) === 'HELPER_LATE' ? false : new Promise<never>(() => {})),
  );
  const post = (message: ToBot) => child.postMessage(message);
  post(init);
  return { booted, exited: waitForExit(), post, stop, kill };
}

function parseMessage(raw: unknown): FromBot | undefined {
  const { data, error } = FromBotSchema.safeParse(raw);
  if (!data) log.warn(`a bot's message was dropped: ${error?.issues[0]?.message}`);
  return data;
}

/** The bot's program. In a development run, `KEZ_BOT` can name another one. */
const botEntry = (): string =>
  (!app.isPackaged && process.env.KEZ_BOT) || fileURLToPath(new URL('./bot.js', import.meta.url));
