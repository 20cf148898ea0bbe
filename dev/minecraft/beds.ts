import { facingOf } from './doors';
import type { Ground } from './ground';
import type { SquidPlayer } from './squid';

const AHEAD: Record<string, readonly [x: number, z: number]> = {
  south: [0, 1],
  north: [0, -1],
  west: [-1, 0],
  east: [1, 0],
};
const DUSK = 12_541;
const DAWN = 23_458;
const MORNING = 100;
const FALLS_ASLEEP_MS = 4000;
/** After this time, newcomers know the other players. */
const SHOWN_MS = 500;

const POSE = { standing: 0, sleeping: 2 };

/** Skips the night once all players are in bed. */
export function addBeds(ground: Ground) {
  const { server, registry } = ground;
  /** When each went to bed. */
  const sleepers = new Map<SquidPlayer, number>();

  const show = (player: SquidPlayer, packet: string, fields: object) => {
    player._client.write(packet, { entityId: player.id, ...fields });
    player._writeOthersNearby(packet, { entityId: player.id, ...fields });
  };
  const pose = (player: SquidPlayer, value: number) =>
    show(player, 'entity_metadata', { metadata: [{ key: 6, type: 18, value }] });
  const wake = (player: SquidPlayer) => {
    if (!sleepers.delete(player)) return;
    pose(player, POSE.standing);
    show(player, 'animation', { animation: 2 });
  };

  server.on('newPlayer', (player: SquidPlayer) => {
    player._client.on('entity_action', ({ actionId }) => {
      if (actionId === 'stop_sleeping') wake(player);
    });
    player.on('disconnected', () => sleepers.delete(player));
    // A newcomer sees who is in bed.
    setTimeout(() => {
      for (const sleeper of sleepers.keys()) {
        player._client.write('entity_metadata', {
          entityId: sleeper.id,
          metadata: [{ key: 6, type: 18, value: POSE.sleeping }],
        });
      }
    }, SHOWN_MS);
  });

  const isAsleep = (player: SquidPlayer) =>
    Date.now() - (sleepers.get(player) ?? Infinity) >= FALLS_ASLEEP_MS;
  server.on('tick', (_seconds, count) => {
    // At every 20th tick, the library advances the time, and would undo this.
    const isDue = count % 20 === 10 && sleepers.size > 0;
    if (!isDue || !server.players.every(isAsleep)) return;
    server.setTime(MORNING);
    for (const player of server.players) wake(player);
  });

  for (const name of Object.keys(registry.blocksByName)) {
    if (!name.endsWith('_bed')) continue;
    server.onItemPlace(
      name,
      ({ player, placedPosition }) => {
        const facing = facingOf(player);
        const [x, z] = AHEAD[facing] ?? [0, 1];
        const bed = { facing, occupied: false };
        const head = placedPosition.offset(x, 0, z);
        setTimeout(() => ground.put(head, name, { ...bed, part: 'head' }), 20);
        return ground.placed(name, { ...bed, part: 'foot' });
      },
      false,
    );
    server.onBlockInteraction(name, ({ block, player }) => {
      if (server.time < DUSK || server.time > DAWN) return true;
      sleepers.set(player, Date.now());
      player.spawnPoint = block.position.offset(0.5, 1, 0.5);
      pose(player, POSE.sleeping);
      return true;
    });
  }
}
