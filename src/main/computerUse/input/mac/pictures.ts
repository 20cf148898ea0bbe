import { type ChildProcess, spawn } from 'node:child_process';
import { messages } from '../../../processes/messages';
import type { Screenshot, ScreenshotRequest } from '../../helper/protocol';
import { Questions, ReplySchema } from '../../helper/questions';

const PICTURE_MS = 9000;

/**
 * Takes pictures with `kez-mac-input`, because only Swift can use the system's functions for that.
 */
export class Pictures {
  private child: ChildProcess | undefined;
  private readonly questions = new Questions('kez-mac-input', (question) =>
    this.child?.stdin?.write(`${JSON.stringify(question)}\n`),
  );

  constructor(private readonly program: string) {}

  take(request: ScreenshotRequest): Promise<Screenshot> {
    this.child ??= this.start();
    return this.questions.ask('screenshot', request, PICTURE_MS) as Promise<Screenshot>;
  }

  /** Starts the program. It exits when its input closes, at the latest with this process. */
  private start(): ChildProcess {
    const child = spawn(this.program, { stdio: ['pipe', 'pipe', 'inherit'] });
    messages(child.stdout, ReplySchema, (reply) => this.questions.handleReply(reply));
    const end = (why: unknown) => {
      if (this.child !== child) return;
      this.child = undefined;
      this.questions.end(`screenshot failed: ${why}`);
    };
    child.stdin.on('error', () => {});
    child.on('error', (error) => end(error.message));
    child.on('exit', (code, signal) => end(`kez-mac-input ended (${code ?? signal})`));
    return child;
  }
}
