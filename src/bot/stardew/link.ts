import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import WebSocket from 'ws';
import type { ModMessage } from './messages';

const CONNECT_MS = 5000;

export type Result = Extract<ModMessage, { t: 'result' }>;

/** The connection to our mod in the game. */
export class Link {
  private socket: WebSocket | undefined;
  private readonly waiting = new Map<string, (result: Result) => void>();

  constructor(
    private readonly address: { port: number; token: string },
    private readonly hear: (message: ModMessage) => void,
    private readonly lost: () => void,
  ) {}

  /** Connects to the game. Rejects if it doesn't answer or refuses the token. */
  async open(): Promise<void> {
    // With two connections she would hear everything twice.
    this.close();
    const { port, token } = this.address;
    const socket = new WebSocket(`ws://localhost:${port}/ws`, {
      headers: { authorization: `Bearer ${token}` },
      handshakeTimeout: CONNECT_MS,
    });
    await once(socket, 'open');
    this.socket = socket;
    socket.on('message', (data) => {
      for (const line of String(data).split('\n')) if (line.trim()) this.handle(JSON.parse(line));
    });
    socket.on('error', () => {});
    socket.on('close', () => {
      if (this.socket !== socket) return;
      this.socket = undefined;
      const detail = 'interrupted: the game is out of reach';
      for (const [id, answer] of this.waiting) answer({ t: 'result', id, ok: false, detail });
      this.waiting.clear();
      this.lost();
    });
  }

  private handle(message: ModMessage): void {
    if (message.t === 'result') {
      this.waiting.get(message.id)?.(message);
      this.waiting.delete(message.id);
    }
    this.hear(message);
  }

  /** Sends a request. Returns its id, and its result once there is one. */
  ask(t: string, fields: object = {}): { id: string; result: Promise<Result> } {
    const id = randomUUID();
    const result = new Promise<Result>((resolve) => {
      if (!this.socket) {
        const detail = 'interrupted: the game is out of reach';
        return resolve({ t: 'result', id, ok: false, detail });
      }
      this.waiting.set(id, resolve);
      this.socket.send(JSON.stringify({ ...fields, t, id }));
    });
    return { id, result };
  }

  close(): void {
    const { socket } = this;
    this.socket = undefined;
    socket?.close();
  }
}
