import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';
import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping';

type Commands = ProtocolMapping.Commands;
type Events = ProtocolMapping.Events;
type Reply = { resolve: (result: never) => void; reject: (error: Error) => void };
type Message = {
  id?: number;
  sessionId?: string;
  method?: string;
  params?: unknown;
  result?: unknown;
  error?: { message: string };
};

type TargetEvent = { sessionId?: string; targetId?: string; targetInfo?: { targetId: string } };

/** One session of the DevTools protocol, for the browser itself or for a page. */
export class Session {
  private readonly events = new EventEmitter();

  constructor(
    private readonly connection: Connection,
    readonly id?: string,
  ) {}

  send<M extends keyof Commands>(
    method: M,
    ...params: Commands[M]['paramsType']
  ): Promise<Commands[M]['returnType']> {
    return this.connection.send(method, params[0], this.id);
  }

  /**
   * Sends a command whose failure only means that the page has closed or loaded another document.
   */
  sendAndForget<M extends keyof Commands>(method: M, ...params: Commands[M]['paramsType']): void {
    this.send(method, ...params).catch(() => {});
  }

  on<M extends keyof Events>(method: M, listener: (params: Events[M][0]) => void): void {
    this.events.on(method, listener);
  }

  receive(method: string, params: unknown): void {
    this.events.emit(method, params);
  }
}

/**
 * Connects through Chromium's debugging pipe, which carries JSON texts that end with a zero byte.
 */
export class Connection {
  readonly browser = new Session(this);
  private readonly sessions = new Map<string, Session>();
  private readonly targets = new Map<string, Session>();
  private readonly replies = new Map<number, Reply>();
  private lastId = 0;
  private closed = false;

  constructor(
    private readonly output: Writable,
    input: Readable,
  ) {
    let parts: Buffer[] = [];
    input.on('data', (chunk: Buffer) => {
      let start = 0;
      for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
        const text = Buffer.concat([...parts, chunk.subarray(start, end)]).toString();
        parts = [];
        start = end + 1;
        this.receive(JSON.parse(text));
      }
      parts.push(chunk.subarray(start));
    });
    output.on('error', () => {}); // the end of the process reports this
  }

  session(id: string): Session {
    let session = this.sessions.get(id);
    if (!session) {
      session = new Session(this, id);
      this.sessions.set(id, session);
    }
    return session;
  }

  send(method: string, params: unknown, sessionId?: string): Promise<never> {
    return new Promise((resolve, reject) => {
      if (this.closed) return reject(new Error('The browser is gone'));
      const id = ++this.lastId;
      this.replies.set(id, { resolve, reject });
      this.output.write(`${JSON.stringify({ id, method, params, sessionId })}\0`);
    });
  }

  private receive({ id, sessionId, method, params, result, error }: Message): void {
    if (id !== undefined) {
      const reply = this.replies.get(id);
      this.replies.delete(id);
      if (error) reply?.reject(new Error(error.message));
      else reply?.resolve(result as never);
    } else if (method) {
      const session = sessionId ? this.session(sessionId) : this.browser;
      session.receive(method, params);
      if (method.startsWith('Target.')) this.route(method, params as TargetEvent);
    }
  }

  /**
   * Passes on an event. Only the browser reports a page's crash and end, so pass those to the page
   * too.
   */
  private route(method: string, params: TargetEvent): void {
    const { sessionId = '', targetInfo } = params;
    const targetId = params.targetId ?? targetInfo?.targetId ?? '';
    if (method === 'Target.attachedToTarget') this.targets.set(targetId, this.session(sessionId));
    else this.targets.get(targetId)?.receive(method, params);
    if (method === 'Target.detachedFromTarget') this.sessions.delete(sessionId);
    if (method === 'Target.targetDestroyed') this.targets.delete(targetId);
  }

  close(): void {
    this.closed = true;
    for (const { reject } of this.replies.values()) reject(new Error('The browser is gone'));
    this.replies.clear();
  }
}
