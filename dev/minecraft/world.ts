import { once } from 'node:events';
import type { Vec3 } from 'vec3';
import { addBeds } from './beds';
import { type CreatureKind, Creatures } from './creatures';
import { addDoors } from './doors';
import { addFields } from './fields';
import { Ground } from './ground';
import { Items } from './items';
import { addLadders } from './ladders';
import { Lives } from './lives';
import { Player } from './player';
import { addSpeech } from './speech';
import { type SquidPlayer, Vector } from './squid';
import { CHEST, FARM, HOUSE } from './village';
import { Windows } from './windows';

const ANSWER_MS = 50;

interface WorldOptions {
  /** Makes the game as fast as the processor allows, if all its players run in this process. */
  hasOwnTime?: boolean;
  /** By default, any free port. Some tests need to know it in advance. */
  port?: number;
}

/** A small Minecraft world for tests, with Sam's house and a neighbour's farm. */
export class World {
  private constructor(
    readonly ground: Ground,
    readonly items: Items,
    readonly lives: Lives,
    readonly creatures: Creatures,
    readonly windows: Windows,
    /** Opens or closes a door. */
    readonly turnDoor: ReturnType<typeof addDoors>,
    /** How much later players hear of everything. */
    readonly lag: { ms: number },
    readonly clock: { end(): void },
  ) {}

  static async start({ hasOwnTime = false, port = 0 }: WorldOptions = {}): Promise<World> {
    // Only tests can load this: it needs Vitest.
    const clock = hasOwnTime ? (await import('./clock')).startOwnTime() : collectIntervals();
    const ground = await Ground.open(port);
    const lag = addLag(ground);
    const items = new Items(ground);
    const lives = new Lives(ground, items);
    const creatures = new Creatures(ground, items, lives);
    const windows = new Windows(ground, items);
    const open = addDoors(ground);
    addBeds(ground);
    addFields(ground);
    addLadders(ground);
    addSpeech(ground);
    introducePlayers(ground);
    answerHands(ground);
    for (const [x, y, z, name, properties] of [...HOUSE, ...FARM]) {
      await ground.put(new Vector(x, y, z), name, properties);
    }
    windows.chest(CHEST).splice(0, 2, ground.item('bread', 5), ground.item('torch', 8));
    ground.server.setTime(1000);
    return new World(ground, items, lives, creatures, windows, open, lag, clock);
  }

  get port(): number {
    return this.ground.server.listeningPort;
  }

  /** 0 is sunrise, 6000 noon, 12000 sunset. */
  get time(): number {
    return this.ground.server.time;
  }

  set time(time: number) {
    this.ground.server.setTime(time);
  }

  /** Adds a player whom the test controls. */
  join(name: string): Promise<Player> {
    return Player.join(this.port, name, this.turnDoor);
  }

  player(name: string): SquidPlayer {
    const player = this.ground.server.players.find(({ username }) => username === name);
    if (!player) throw new Error(`${name} isn't here`);
    return player;
  }

  give(name: string, item: string, count = 1) {
    this.items.give(this.player(name), this.ground.item(item, count));
  }

  hurt(name: string, amount: number) {
    this.lives.hurt(this.player(name), amount, 'was struck by lightning');
  }

  /** Moves a player. Resolves once they know it: before that, they still act where they were. */
  move(name: string, x: number, y: number, z: number): Promise<void> {
    const player = this.player(name);
    const { _client: client } = player;
    return new Promise((resolve) => {
      client.once('teleport_confirm', () => client.once('position_look', () => resolve()));
      this.lives.move(player, new Vector(x, y, z));
    });
  }

  summon(kind: CreatureKind, x: number, y: number, z: number) {
    return this.creatures.summon(kind, new Vector(x, y, z));
  }

  put(x: number, y: number, z: number, name: string) {
    return this.ground.put(new Vector(x, y, z), name);
  }

  async blockAt(x: number, y: number, z: number): Promise<string> {
    return (await this.ground.at(new Vector(x, y, z))).name;
  }

  /** Returns what has changed in Sam's house and the neighbour's farm, which nobody may damage. */
  async damage(): Promise<string[]> {
    const lost: string[] = [];
    for (const [x, y, z, name] of [...HOUSE, ...FARM]) {
      const now = await this.blockAt(x, y, z);
      if (now !== name) lost.push(`${name} at ${x} ${y} ${z} is ${now}`);
    }
    return lost;
  }

  /** Disconnects all players, and frees the port and all timers. */
  async stop(): Promise<void> {
    const { server } = this.ground;
    const closed = once(server._server, 'close');
    // The library waits only one second, and the world's own time may jump over it.
    await server.quit().catch(() => closed);
    this.clock.end();
  }
}

/** `end` cancels all intervals started since, because the game's libraries leave some behind. */
function collectIntervals(): { end(): void } {
  const { setInterval } = globalThis;
  const started: NodeJS.Timeout[] = [];
  const collect = (...args: Parameters<typeof setInterval>) => {
    const interval = setInterval(...args);
    started.push(interval);
    return interval;
  };
  Object.assign(globalThis, { setInterval: collect });
  return {
    end() {
      Object.assign(globalThis, { setInterval });
      for (const interval of started) clearInterval(interval);
    },
  };
}

/** Lets the world be slow: it keeps back what it tells players. */
function addLag({ server }: Ground): { ms: number } {
  const lag = { ms: 0 };
  server.on('newPlayer', ({ _client: client }: SquidPlayer) => {
    const write = client.write.bind(client);
    const waiting: [packet: string, fields: object][] = [];
    const next = () => {
      const [packet] = waiting.splice(0, 1);
      if (packet) write(...packet);
    };
    client.write = (packet, fields) => {
      if (lag.ms === 0 && waiting.length === 0) return write(packet, fields);
      waiting.push([packet, fields]);
      setTimeout(next, lag.ms);
    };
  });
  return lag;
}

/** Introduces players to a newcomer. The library only does the reverse. */
function introducePlayers({ server }: Ground) {
  server.on('newPlayer', () => {
    server._sendPlayerList = () =>
      server._writeAll('player_info', {
        action: 'add_player',
        data: server.players.map(({ uuid, username, gameMode }) => ({
          uuid,
          name: username,
          properties: [],
          gamemode: gameMode,
          ping: 0,
        })),
      });
  });
}

const FACES = [
  [0, -1, 0],
  [0, 1, 0],
  [0, 0, -1],
  [0, 0, 1],
  [-1, 0, 0],
  [1, 0, 0],
] as const;

/**
 * Tells players what became of a block that they placed or broke, and of the latter only once its
 * item has fallen. The library doesn't tell those who broke it, and is silent if it refuses.
 */
function answerHands(ground: Ground) {
  const send = async (player: SquidPlayer, place: Vec3) =>
    player.sendBlock(place, (await ground.at(place)).stateId ?? 0);
  ground.server.on('newPlayer', (player: SquidPlayer) => {
    player.on('dug_done', ({ position }: { position: Vec3 }) => send(player, position));
    player._client.on('block_place', ({ direction, location: { x, y, z } }) => {
      const [dx, dy, dz] = FACES[direction] ?? [0, 0, 0];
      const against = new Vector(x, y, z);
      setTimeout(async () => {
        await send(player, against);
        await send(player, against.offset(dx, dy, dz));
      }, ANSWER_MS);
    });
  });
}
