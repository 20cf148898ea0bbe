/*
 * Starts the input helper as a utility process and turns method calls into messages to it. A
 * request goes through send to questions, which settles it when the reply comes in through
 * handleMessage or its time runs out. User input arrives as events on the same channel and goes to
 * listeners instead. Once the process exits or dispose is called, isAlive is false and further
 * requests are rejected.
 */
import { type UtilityProcess, utilityProcess } from 'electron';
import { z } from 'zod';
import { withDevPatience } from '../../models/deadline';
import { type Helper, startProcess } from '../../processes/startProcess';
import { shippedPath } from '../../run/shipped';
import { Listeners } from '../../service/listeners';
import { unlessAborted } from '../../service/unlessAborted';
import type { Executor } from './executor';
import type {
  ActCommand,
  ActPlace,
  FocusedElement,
  Queries,
  Ready,
  ScreenshotRequest,
  UserInput,
} from './protocol';
import { Questions, type Reply, ReplySchema, RequestTimeout } from './questions';

const NAME = 'Kez input';
const READY_TIMEOUT_MS = withDevPatience(5000);
const QUERY_TIMEOUT_MS = 4000;
const SCREENSHOT_TIMEOUT_MS = 10_000;
const ACT_TIMEOUT_MS = 15_000;
const RELEASE_TIMEOUT_MS = 3000;

/**
 * A message with an event name matches first, so what is left must have the form of a reply.
 */
const MessageSchema = z.union([z.looseObject({ event: z.string() }), ReplySchema]);
type HelperMessage = z.infer<typeof MessageSchema>;

interface Options {
  /** Receives the helper's messages for developers. */
  log?: (line: string) => void;
  readyMs?: number;
  actMs?: number;
}

/** The process that uses mouse and keyboard and captures the screen. Each run starts its own. */
export class MacInputHelper implements Executor {
  /**
   * The function reads process when a question is sent, not while the fields are being set up.
   */
  private readonly questions = new Questions('mac-input', (question) =>
    this.process.child.postMessage(question),
  );
  private readonly userInput = new Listeners<UserInput>('user_input');
  private isAlive = true;

  private constructor(
    private readonly process: Helper<Ready, UtilityProcess>,
    private readonly actMs: number,
  ) {
    // Covers an exit that nobody asked for: open questions end with the exit code, or with the
    // signal if there is no code.
    void process.exited.then(({ code, signal }) => this.end(`${code ?? signal}`));
  }

  static async start(bin: string, options: Options = {}): Promise<MacInputHelper> {
    const { log = () => {}, readyMs = READY_TIMEOUT_MS, actMs = ACT_TIMEOUT_MS } = options;
    // The child's listener is written before the client exists, so it calls through this variable,
    // which is pointed at the client further down.
    let receive = (_message: HelperMessage): void => {};
    const helper = startProcess<Ready, UtilityProcess>({
      name: NAME,
      ms: readyMs,
      start(onReady) {
        const pictures = shippedPath('mac-input/kez-mac-input');
        const child = utilityProcess.fork(bin, [pictures], { serviceName: NAME, stdio: 'pipe' });
        child.on('message', (message) => {
          // A message of neither form leaves data undefined and is ignored.
          const { data } = MessageSchema.safeParse(message);
          if (data?.event === 'ready') onReady(data as unknown as Ready);
          else if (data) receive(data);
        });
        child.stderr?.on('data', (chunk: Buffer) => log(`[mac-input] ${`${chunk}`.trimEnd()}`));
        return child;
      },
      // Posted directly, not through send, because dispose has by then marked the client as ended
      // and send would reject.
      askToEnd: (child) => child.postMessage({ id: 0, cmd: 'end' }),
    });
    const client = new MacInputHelper(helper, actMs);
    receive = (message) => client.handleMessage(message);
    // Callers get a client only after the helper has reported that it is ready.
    await helper.hello;
    return client;
  }

  get alive(): boolean {
    return this.isAlive;
  }

  /** The helper's first message. */
  get ready(): Promise<Ready> {
    return this.process.hello;
  }

  request<Name extends keyof Queries>(
    cmd: Name,
    args: Queries[Name]['args'],
    ms = QUERY_TIMEOUT_MS,
  ): Promise<Queries[Name]['reply']> {
    return this.send(cmd, args, ms);
  }

  async act({ cmd, ...args }: ActCommand, signal: AbortSignal): Promise<{ ms: number }> {
    // An action that was aborted beforehand is not sent at all.
    signal.throwIfAborted();
    try {
      const work = this.send<{ ms?: number }>(cmd, args, this.actMs);
      return { ms: (await unlessAborted(work, signal)).ms ?? 0 };
    } catch (error) {
      // Otherwise the helper would keep pressing keys.
      if (signal.aborted || error instanceof RequestTimeout) void this.cancel().catch(() => {});
      // The caller gets the first error at once. The cancel request runs on its own, and its
      // failure is ignored.
      throw error;
    }
  }

  cancel = () => this.sendRelease('cancel');
  releaseAll = () => this.sendRelease('release_all');

  async watch(place: ActPlace | null): Promise<{ mode?: string }> {
    // Without a place, watching is switched off.
    const { mode } = await this.request('watch', place ? { enabled: true, place } : OFF);
    return { mode };
  }

  onUserInput = (listener: (input: UserInput) => void) => this.userInput.add(listener);

  /**
   * An abort ends only the waiting here. Unlike in act, the helper isn't told to cancel.
   */
  screenshot = (request: ScreenshotRequest, signal: AbortSignal) =>
    unlessAborted(this.request('screenshot', request, SCREENSHOT_TIMEOUT_MS), signal);

  async axDump(
    pid: number,
    options: { windowIds?: readonly number[]; maxNodes?: number; maxDepth?: number },
    signal: AbortSignal,
  ) {
    const work = this.request('ax_dump', { pid, ...options });
    return (await unlessAborted(work, signal)).nodes;
  }

  async axFocused(signal: AbortSignal): Promise<FocusedElement | undefined> {
    const { element } = await unlessAborted(this.request('ax_focused', {}), signal);
    // An element without a role means that nothing usable has the focus.
    return 'role' in element ? (element as FocusedElement) : undefined;
  }

  windows = async () => (await this.request('windows', {})).windows;
  displays = async () => (await this.request('displays', {})).displays;
  frontmost = () => this.request('frontmost', {});
  app = async (pid: number) => (await this.request('app', { pid })).app ?? undefined;
  permissions = (prompt = false) => this.request('permissions', { prompt });

  /** Lets the helper release all keys and buttons, then ends it. */
  dispose(): Promise<void> {
    // Marking the end first rejects new requests and settles open ones before the process is
    // stopped. When the process then exits, end runs a second time.
    this.end('disposed');
    return this.process.stop();
  }

  private async sendRelease(cmd: 'cancel' | 'release_all'): Promise<void> {
    // With the helper gone there is nothing to ask, so this resolves quietly where other requests
    // would reject.
    if (this.isAlive) await this.request(cmd, {}, RELEASE_TIMEOUT_MS);
  }

  private send<Reply extends object>(cmd: string, args: object, ms: number): Promise<Reply> {
    if (!this.isAlive) return Promise.reject(new Error('mac-input helper is not running'));
    return this.questions.ask(cmd, args, ms) as Promise<Reply>;
  }

  private handleMessage(message: HelperMessage): void {
    // Events other than user input are dropped. A message without an event is a reply to an open
    // question.
    if (message.event === 'user_input') this.userInput.notify(message as unknown as UserInput);
    else if (message.event === undefined) this.questions.handleReply(message as Reply);
  }

  private end(why: string): void {
    this.isAlive = false;
    this.questions.end(`mac-input helper exited (${why})`);
  }
}

const OFF = { enabled: false };
