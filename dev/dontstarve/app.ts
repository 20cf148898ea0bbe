import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { FromBot, ToBot } from '#shared/games/botMessages';

type Listen = Extract<FromBot, { type: 'dst-listen' }>;

interface Heartbeat {
  caves: boolean;
  players: { userid: string; name: string }[];
  mod: string;
  host?: string;
}

/** A stand-in for Kez towards the game's mod, which asks it to create one companion's body. */
export class App {
  /** The latest heartbeat of the surface and of the caves. */
  readonly heartbeats = new Map<boolean, Heartbeat>();
  private offer: Listen | undefined;
  private readonly server = createServer((request, response) => {
    const query = new URL(request.url ?? '', 'http://app').searchParams.get('q') ?? '';
    const heartbeat: Heartbeat = JSON.parse(query);
    this.heartbeats.set(heartbeat.caves, heartbeat);
    const summon = this.summonFor(heartbeat);
    response.end(JSON.stringify({ ok: true, app: 'kez', summon }));
  });

  constructor(private readonly body = { name: 'Mira', prefab: 'wendy' }) {}

  async open(): Promise<number> {
    this.server.listen(0, '127.0.0.1');
    await once(this.server, 'listening');
    return (this.server.address() as AddressInfo).port;
  }

  close(): void {
    this.server.close();
    this.server.closeAllConnections();
  }

  /** Receives a message of the bot, and answers like the program. */
  hear(message: FromBot): ToBot | undefined {
    if (message.type === 'dst-offer-cancel') this.offer = undefined;
    if (message.type !== 'dst-listen') return undefined;
    const players = [...this.heartbeats.values()].flatMap(({ players }) => players);
    const wanted = players.find(({ userid }) => userid === message.nearUserid);
    const near = wanted ?? (message.follow ? undefined : players[0]);
    if (message.respawn && !near)
      return { type: 'dst-respawn-offer', ok: false, reason: 'no_host' };
    this.offer = { ...message, nearUserid: near?.userid };
    return message.respawn ? { type: 'dst-respawn-offer', ok: true } : undefined;
  }

  private summonFor({ players }: Heartbeat): object | undefined {
    const { offer } = this;
    if (!offer || !players.some(({ userid }) => userid === offer.nearUserid)) return undefined;
    this.offer = undefined;
    const { port: botPort, token, nearUserid } = offer;
    return { ...this.body, botPort, token, nearUserid, announce: true };
  }
}
