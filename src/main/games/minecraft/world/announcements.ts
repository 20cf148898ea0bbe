import { createSocket, type Socket } from 'node:dgram';
import type { ListeningPort } from './candidates';

/** Where the game announces a world that is open to LAN, every 1.5 seconds. */
const GROUP = '224.0.2.60';
const PORT = 4445;
const CHECK_MS = 10_000;
/** After this long without a message, open the socket again. */
const QUIET_MS = 30_000;
const FRESH_MS = 5000;
/** A limit, because anyone on the network can send announcements. */
const WORLDS_MAX = 8;

export interface Announcements {
  /** Returns the ports that were announced in the last seconds, the latest first. */
  ports(): ListeningPort[];
  stop(): void;
}

export function announcedPort(text: string): number | null {
  const port = Number(/\[AD\](?:[^[\]]*:)?(\d{1,5})\[\/AD\]/.exec(text)?.[1]);
  return port >= 1 && port <= 65_535 ? port : null;
}

/** Listens for worlds that are announced on the network. */
export function listenForAnnouncements(): Announcements {
  const heardAt = new Map<number, number>();
  let socket: Socket | null = null;
  let aliveAt = 0;

  const close = (closing: Socket | null) => {
    if (!closing) return;
    if (socket === closing) socket = null;
    closing.removeAllListeners().on('error', () => {});
    try {
      closing.close();
    } catch {
      // The socket is already closed.
    }
  };

  const open = () => {
    close(socket);
    aliveAt = Date.now();
    const opened = createSocket({ type: 'udp4', reuseAddr: true });
    socket = opened;
    opened.on('error', () => close(opened));
    opened.on('message', (message) => {
      const port = announcedPort(message.toString());
      if (!port) return;
      aliveAt = Date.now();
      heardAt.delete(port);
      heardAt.set(port, aliveAt);
      const [oldest] = heardAt.keys();
      if (heardAt.size > WORLDS_MAX && oldest) heardAt.delete(oldest);
    });
    opened.bind(PORT, () => {
      try {
        opened.addMembership(GROUP);
      } catch {
        close(opened);
      }
    });
  };

  open();
  const check = setInterval(() => {
    if (!socket || Date.now() - aliveAt >= QUIET_MS) open();
  }, CHECK_MS);
  check.unref();

  return {
    ports: () =>
      [...heardAt]
        .filter(([, at]) => Date.now() - at <= FRESH_MS)
        .map(([port]) => ({ port, pid: null, command: '' }))
        .reverse(),
    stop() {
      clearInterval(check);
      close(socket);
    },
  };
}
