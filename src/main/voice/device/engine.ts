import { fileURLToPath } from 'node:url';
import { type UtilityProcess, utilityProcess } from 'electron';
import { CodedError } from '#shared/codedError';
import type { SpeechPackId } from '#shared/voice/packs';
import { type Helper, startProcess } from '../../processes/startProcess';
import { packModelDir } from '../packs/packs';
import type { Answer, Job, Results } from './jobs';

const START_MS = 60_000;
/** Slow computers may need minutes for a long answer. */
const MAX_JOB_MS = 180_000;

/** A process that runs the speech models of one pack, and keeps them loaded. */
class Engine {
  private readonly helper: Helper<unknown, UtilityProcess>;
  private readonly pending = new Map<number, (answer: Answer) => void>();
  private lastId = 0;
  private released = false;
  private deadline: NodeJS.Timeout | undefined;

  constructor(pack: SpeechPackId, onEnd: () => void) {
    const name = `Kez speech ${pack}`;
    this.helper = startProcess({
      name,
      ms: START_MS,
      start: (hello: (word: unknown) => void) => {
        const child = utilityProcess.fork(
          fileURLToPath(new URL('./engineProcess.js', import.meta.url)),
          [],
          // The engine reads files by name, because it can't open paths with letters such as "ö".
          { serviceName: name, stdio: 'pipe', cwd: packModelDir(pack) },
        );
        child.on('message', (message) => {
          if (message === 'ready') hello(message);
          else this.pending.get(message.id)?.(message);
        });
        return child;
      },
      askToEnd: (child) => void child.kill(),
    });
    void this.helper.exited.then(({ code, signal }) => {
      onEnd();
      const error = `SPEECH_RUNTIME_FAILED: the speech engine has ended (${code ?? signal})`;
      for (const [id, settle] of this.pending) settle({ id, error });
    });
  }

  async ask<J extends Job>(job: J): Promise<Results[J['kind']]> {
    const id = ++this.lastId;
    const answered = new Promise<Answer>((resolve) => this.pending.set(id, resolve));
    this.helper.hello.then(
      () => this.helper.child.postMessage({ id, job }),
      (error) => this.pending.get(id)?.({ id, error: `SPEECH_RUNTIME_FAILED: ${error.message}` }),
    );
    if (this.pending.size === 1) this.limitTime();
    const answer = await answered;
    this.pending.delete(id);
    this.limitTime();
    if (this.released) this.release();
    if ('error' in answer) throw toCodedError(answer.error);
    return answer.result as Results[J['kind']];
  }

  /** Ends the process if the next answer doesn't come, which rejects all pending jobs. */
  private limitTime(): void {
    clearTimeout(this.deadline);
    if (this.pending.size === 0) return;
    this.deadline = setTimeout(() => this.helper.kill(), MAX_JOB_MS);
  }

  get exited(): Promise<unknown> {
    return this.helper.exited;
  }

  /** Ends the process after the last pending answer. */
  release(): void {
    this.released = true;
    if (this.pending.size === 0) void this.helper.stop();
  }
}

function toCodedError(message: string): Error {
  const [, detail] = /^SPEECH_RUNTIME_FAILED: (.*)/s.exec(message) ?? [];
  return detail ? new CodedError('SPEECH_RUNTIME_FAILED', detail) : new Error(message);
}

const engines = new Map<SpeechPackId, Engine>();
/** Resolves when no process uses the pack any more. */
const ends = new Map<SpeechPackId, Promise<unknown>>();

/** Runs a job in the engine of a pack, and starts the engine if necessary. */
export function askEngine<J extends Job>(pack: SpeechPackId, job: J): Promise<Results[J['kind']]> {
  const running = engines.get(pack);
  if (running) return running.ask(job);
  const engine: Engine = new Engine(pack, () => {
    if (engines.get(pack) === engine) engines.delete(pack);
  });
  engines.set(pack, engine);
  ends.set(pack, Promise.all([ends.get(pack), engine.exited]));
  return engine.ask(job);
}

/** Frees the memory of a pack's engine. Returns `false` if it isn't running. */
export function releaseEngine(pack: SpeechPackId): boolean {
  engines.get(pack)?.release();
  return engines.delete(pack);
}

/** Ends a pack's engine. Resolves when Windows allows deleting the pack's folder. */
export async function endEngine(pack: SpeechPackId): Promise<void> {
  releaseEngine(pack);
  await ends.get(pack);
}
