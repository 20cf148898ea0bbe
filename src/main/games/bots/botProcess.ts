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

/** What a bot begins with. */
export interface BotStart {
  init: BotInit;
  env: NodeJS.ProcessEnv;
}

/** How a bot ended. */
export interface Exit {
  /** The exit code, or the number of the signal that ended it. */
  code: number | null;
  /** The end of what it wrote. */
  errors: string;
  output: string;
}

export interface BotProcess {
  /** Whether it came up in time; never settles for one that ended before. */
  booted: Promise<boolean>;
  /** Settles after its last words. */
  exited: Promise<Exit>;
  post(message: ToBot): void;
  /** Asks it to leave the game, and kills it if it doesn't in time. */
  stop(): Promise<void>;
  kill(): void;
}

/** Starts the process that plays for a companion. */
export function startBot({ init, env }: BotStart, hear: (message: FromBot) => void): BotProcess {
  const { id } = init.character;
  const name = `kez-bot-${id}`;
  const { child, hello, exited, lastErrors, stop, kill } = startProcess({
    name,
    ms: BOOT_TIMEOUT_MS,
    start(greet: (word: unknown) => void) {
      const child = utilityProcess.fork(botEntry(), [], { serviceName: name, stdio: 'pipe', env });
      child.on('message', (said) => {
        const message = understand(said);
        if (message?.type === 'init-ack') greet(message);
        if (message) hear(message);
      });
      return child;
    },
    askToEnd: (child) => child.postMessage({ type: 'stop' } satisfies ToBot),
    graceMs: STOP_TIMEOUT_MS,
    stage: 'bots',
  });
  const lastOutput = keepEnd(child.stdout);
  const endLog = keepLog(id, { stdout: child.stdout, stderr: child.stderr });
  const end = async (): Promise<Exit> => {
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
  return { booted, exited: end(), post, stop, kill };
}

function understand(said: unknown): FromBot | undefined {
  const { data, error } = FromBotSchema.safeParse(said);
  if (!data) log.warn(`a bot's message was dropped: ${error?.issues[0]?.message}`);
  return data;
}

/** The program of every bot. A development run may name another one. */
const botEntry = (): string =>
  (!app.isPackaged && process.env.KEZ_BOT) || fileURLToPath(new URL('./bot.js', import.meta.url));
