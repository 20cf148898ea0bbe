import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { DST_DISCOVERY_PORTS, type DstWorldState } from '#shared/dontstarve/world';
import { isFromProgram } from '../../service/localPrograms';
import { errorName, loggerFor } from '../../service/log';
import { type DstWorld, HEARTBEAT_STALE_MS, HeartbeatSchema, Shards } from './heartbeat';

const log = loggerFor('kez/dst');

const MAX_QUERY_CHARS = 16_384;

/** A request for a companion's body. */
interface SummonOffer {
  /** Identifies the game to the companion's bot. */
  token: string;
  botPort: number;
  name: string;
  prefab: string;
  nearUserid: string;
  /** Whether her lines also appear in the game's chat. */
  announce: boolean;
  expiresAt: number;
}

/**
 * Listens for the helper in the game, which sends a heartbeat every two seconds. Only the answer
 * can ask it for a body.
 */
export class DstWatcher {
  private readonly shards: Shards;
  private readonly offers = new Map<string, SummonOffer>();
  private server: Server | null = null;
  private port = 0;
  private failure: string | null = null;
  private lastState = '';
  private timer: NodeJS.Timeout | undefined;
  private onUpdate: (state: DstWorldState) => void = () => {};

  constructor(
    private readonly ports: readonly number[] = DST_DISCOVERY_PORTS,
    private readonly now: () => number = Date.now,
  ) {
    this.shards = new Shards(now);
  }

  /** Settles once the server listens, or has failed. */
  async start(onUpdate: (state: DstWorldState) => void): Promise<void> {
    this.onUpdate = onUpdate;
    if (this.server) return;
    const server = createServer((request, response) => this.answer(request, response));
    this.server = server;
    const taken: string[] = [];
    for (const port of this.ports) {
      try {
        server.listen(port, '127.0.0.1');
        await once(server, 'listening');
        const address = server.address();
        this.port = typeof address === 'object' ? (address?.port ?? port) : port;
        this.failure = null;
        log.info(
          `discovery listening on 127.0.0.1:${this.port}${taken.length > 0 ? ` (${taken.join('; ')})` : ''}`,
        );
        this.notifyIfChanged();
        return;
      } catch (error) {
        const { code, message } = error as NodeJS.ErrnoException;
        taken.push(code === 'EADDRINUSE' ? `port ${port} is in use` : message);
      }
      if (this.server !== server) return;
    }
    this.server = null;
    this.failure = taken.join('; ') || 'no candidate port';
    log.warn(`discovery listener failed: ${this.failure}`);
    this.notifyIfChanged();
  }

  stop(): void {
    clearTimeout(this.timer);
    this.server?.close();
    this.server?.closeAllConnections();
    this.server = null;
    this.onUpdate = () => {};
  }

  get address(): string {
    return `127.0.0.1:${this.port}`;
  }

  world(): DstWorld | null {
    return this.failure ? null : this.shards.world();
  }

  state(): DstWorldState {
    const game = 'dontstarve';
    if (this.failure) return { game, kind: 'unavailable', reason: this.failure };
    const world = this.shards.world();
    if (!world) return { game, kind: 'closed' };
    const { world: worldName, day, season, phase, caves, lastSeenAt } = world;
    const players = world.players.map(({ userid, name }) => ({ userid, name }));
    const label = worldName || 'Your world';
    return { game, kind: 'open', label, worldName, day, season, phase, caves, players, lastSeenAt };
  }

  setSummonOffer(characterId: string, offer: SummonOffer | null): void {
    if (offer) this.offers.set(characterId, offer);
    else this.offers.delete(characterId);
  }

  private notifyIfChanged(): void {
    const state = this.state();
    // `lastSeenAt` changes with every heartbeat.
    const key = JSON.stringify({ ...state, lastSeenAt: 0 });
    if (key === this.lastState) return;
    this.lastState = key;
    this.onUpdate(state);
  }

  private answer(request: IncomingMessage, response: ServerResponse): void {
    request.resume();
    const [status, body] = this.replyTo(request);
    const text = JSON.stringify(body);
    response.writeHead(status, {
      'content-type': 'application/json',
      'content-length': Buffer.byteLength(text),
    });
    response.end(text);
  }

  private replyTo(request: IncomingMessage): [status: number, body: object] {
    const { url = '' } = request;
    const refused = { ok: false };
    if (!isFromProgram(request, this.address)) return [403, refused];
    if (!URL.canParse(url, 'http://game')) return [400, refused];
    const { pathname, searchParams } = new URL(url, 'http://game');
    if (pathname !== '/hello') return [404, refused];
    const query = searchParams.get('q') ?? '';
    if (query.length > MAX_QUERY_CHARS) return [413, refused];
    try {
      const summon = this.onHeartbeat(query ? JSON.parse(query) : {});
      return [200, { ok: true, app: 'kez', ...(summon && { summon }) }];
    } catch (error) {
      log.warn(`a word from the game can't be read: ${errorName(error)}`);
      return [400, refused];
    }
  }

  /** Handles a heartbeat. Returns the body that this shard should create, or `null`. */
  private onHeartbeat(raw: unknown): Omit<SummonOffer, 'expiresAt'> | null {
    const { data: heartbeat } = HeartbeatSchema.safeParse(raw);
    if (!heartbeat) return null;
    this.shards.onHeartbeat(heartbeat);
    this.notifyIfChanged();
    // A timeout instead of an interval, so that nothing runs while no world is open.
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.notifyIfChanged(), HEARTBEAT_STALE_MS + 500).unref();
    for (const [characterId, offer] of this.offers) {
      const { expiresAt, ...summon } = offer;
      if (expiresAt <= this.now()) {
        this.offers.delete(characterId);
      } else if (this.shards.hasPlayer(offer.nearUserid, heartbeat)) {
        this.offers.delete(characterId);
        log.info(`summon of ${offer.prefab} goes out to bot port ${offer.botPort}`);
        return summon;
      }
    }
    return null;
  }
}
