import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { rm } from 'node:fs/promises';
import { createServer, type Socket } from 'node:net';
import {
  type FromHost,
  FromHostSchema,
  hostPipePath,
  readMessages,
  sendMessage,
  type ToHost,
} from '../pipe';

const HELLO_WINDOW_MS = 5000;

let sessions = 0;

interface Listener {
  /** Whether this is the process that was started last. */
  acceptHello: (pid: number) => boolean;
  onHello: () => void;
  onMessage: (message: FromHost) => void;
}

/** Receives the messages of a session's host, and refuses other programs that connect. */
export class HostPipe {
  readonly path = hostPipePath(++sessions);
  readonly token = randomBytes(16).toString('hex');
  private readonly server = createServer((socket) => this.onConnection(socket));
  private host: Socket | null = null;
  private listener: Listener | undefined;

  private constructor() {}

  get isConnected(): boolean {
    return this.host !== null;
  }

  static async open(): Promise<HostPipe> {
    const pipe = new HostPipe();
    // Remove a socket that an earlier process with the same id has left behind.
    if (process.platform !== 'win32') await rm(pipe.path, { force: true });
    pipe.server.listen(pipe.path);
    await once(pipe.server, 'listening');
    return pipe;
  }

  /** Call this before a host is started. */
  listenWith(listener: Listener): void {
    this.listener = listener;
  }

  /** Sends a message, if a host is connected. A new host gets the whole state when it connects. */
  send(message: ToHost): void {
    if (this.host) sendMessage(this.host, message);
  }

  close(): void {
    this.host?.destroy();
    this.server.close();
  }

  private onConnection(socket: Socket): void {
    let isHost = false;
    const late = setTimeout(() => socket.destroy(), HELLO_WINDOW_MS).unref();
    socket.on('error', () => {}); // its end is handled below
    socket.on('close', () => {
      clearTimeout(late);
      if (this.host === socket) this.host = null;
    });
    readMessages(socket, FromHostSchema, (message) => {
      if (socket.destroyed) return;
      if (isHost) return this.listener?.onMessage(message);
      const isOurs = message.type === 'hello' && message.token === this.token;
      if (!isOurs || !this.listener?.acceptHello(message.pid)) return void socket.destroy();
      isHost = true;
      clearTimeout(late);
      this.host?.destroy();
      this.host = socket;
      this.listener.onHello();
    });
  }
}
