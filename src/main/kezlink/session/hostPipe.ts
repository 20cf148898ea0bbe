import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { rm } from 'node:fs/promises';
import { createServer, type Socket } from 'node:net';
import {
  type FromHost,
  FromHostSchema,
  hear,
  hostPipePath,
  sendMessage,
  type ToHost,
} from '../pipe';

const HELLO_WINDOW_MS = 5000;

let sessions = 0;

interface Listener {
  /** Whether the process of that id is the one that was started last. */
  greets: (pid: number) => boolean;
  onHello: () => void;
  take: (message: FromHost) => void;
}

/** Hears the host of a session, and nobody else who may find the way. */
export class HostPipe {
  readonly path = hostPipePath(++sessions);
  readonly token = randomBytes(16).toString('hex');
  private readonly server = createServer((socket) => this.meet(socket));
  private host: Socket | null = null;
  private listener: Listener | undefined;

  private constructor() {}

  get isConnected(): boolean {
    return this.host !== null;
  }

  static async open(): Promise<HostPipe> {
    const pipe = new HostPipe();
    // One that a program of the same number left behind would be in the way.
    if (process.platform !== 'win32') await rm(pipe.path, { force: true });
    pipe.server.listen(pipe.path);
    await once(pipe.server, 'listening');
    return pipe;
  }

  /** To be called before a host is started. */
  listenWith(listener: Listener): void {
    this.listener = listener;
  }

  /** Says nothing while no host listens: one that comes is told how things are. */
  send(message: ToHost): void {
    if (this.host) sendMessage(this.host, message);
  }

  close(): void {
    this.host?.destroy();
    this.server.close();
  }

  private meet(socket: Socket): void {
    let isHost = false;
    const late = setTimeout(() => socket.destroy(), HELLO_WINDOW_MS).unref();
    socket.on('error', () => {}); // told by its end
    socket.on('close', () => {
      clearTimeout(late);
      if (this.host === socket) this.host = null;
    });
    hear(socket, FromHostSchema, (message) => {
      if (socket.destroyed) return;
      if (isHost) return this.listener?.take(message);
      const isOurs = message.type === 'hello' && message.token === this.token;
      if (!isOurs || !this.listener?.greets(message.pid)) return void socket.destroy();
      isHost = true;
      clearTimeout(late);
      this.host?.destroy();
      this.host = socket;
      this.listener.onHello();
    });
  }
}
