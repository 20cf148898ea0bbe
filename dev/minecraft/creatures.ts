import type { Vec3 } from 'vec3';
import type { Ground } from './ground';
import type { Items } from './items';
import type { Lives } from './lives';
import { type SquidEntity, type SquidPlayer, Vector } from './squid';

interface Kind {
  health: number;
  isHostile?: true;
  leaves: readonly [name: string, count: number][];
}

const KINDS = {
  zombie: { health: 20, isHostile: true, leaves: [['rotten_flesh', 1]] },
  spider: { health: 16, isHostile: true, leaves: [['string', 1]] },
  cow: {
    health: 10,
    leaves: [
      ['beef', 2],
      ['leather', 1],
    ],
  },
  pig: { health: 10, leaves: [['porkchop', 2]] },
  sheep: {
    health: 8,
    leaves: [
      ['mutton', 1],
      ['white_wool', 1],
    ],
  },
  chicken: {
    health: 4,
    leaves: [
      ['chicken', 1],
      ['feather', 1],
    ],
  },
} satisfies Record<string, Kind>;

export type CreatureKind = keyof typeof KINDS;

interface Creature {
  entity: SquidEntity;
  kind: Kind;
  /** The direction in which it wanders, as an angle. */
  way?: number;
  /** The direction in which a blow pushes it. */
  push?: Vec3;
  struckAt: number;
  bitAt: number;
  /** The first player who hit this monster. It leaves all others alone. */
  foe?: SquidPlayer | undefined;
}

/** The status that shows the death animation. */
const DEATH = 3;
const SIGHT = 18;
const BITE = 3;
const DUSK = 12_500;
const DAWN = 23_500;

const randomAngle = () => Math.random() * 2 * Math.PI;
const towards = (angle: number, speed: number) =>
  new Vector(Math.cos(angle) * speed, 0, Math.sin(angle) * speed);

/** Animals that wander and flee, and monsters that attack players and burn by day. */
export class Creatures {
  readonly #all = new Set<Creature>();
  #isBusy = false;

  constructor(
    readonly ground: Ground,
    readonly items: Items,
    readonly lives: Lives,
  ) {
    ground.server.on('tick', async (_seconds, count) => {
      if (this.#isBusy || count % 2) return;
      this.#isBusy = true;
      for (const creature of this.#all) await this.#step(creature);
      this.#isBusy = false;
    });
    lives.onStruck = (entity, by) => {
      const creature = [...this.#all].find((each) => each.entity === entity);
      if (!creature) return;
      creature.push = entity.position.minus(by.position).normalize().scaled(0.9);
      creature.struckAt = Date.now();
      creature.way = randomAngle();
      creature.foe ??= by;
    };
  }

  summon(name: CreatureKind, position: Vec3): SquidEntity {
    const { server, registry } = this.ground;
    const type = registry.entitiesByName[name]?.id ?? 0;
    const entity = server.spawnMob(type, server.overworld, position);
    // With a size, the library would let it sink into the ground.
    entity.size = null;
    entity.health = KINDS[name].health;
    this.#all.add({ entity, kind: KINDS[name], struckAt: 0, bitAt: 0 });
    return entity;
  }

  async #step(creature: Creature) {
    const { entity, kind } = creature;
    const { time } = this.ground.server;
    if (kind.isHostile && (time < DUSK || time > DAWN) && Math.random() < 0.02) entity.health -= 4;
    if (entity.health <= 0) {
      this.#die(creature);
      return;
    }
    const going = creature.push ?? (kind.isHostile ? this.#hunt(creature) : this.#wander(creature));
    creature.push = undefined;
    const next = await this.#move(creature, going);
    if (!next.equals(entity.position)) await entity.sendPosition(next, true);
  }

  #die(creature: Creature) {
    const { entity, kind } = creature;
    this.#all.delete(creature);
    for (const [name, count] of kind.leaves) {
      const aside = entity.position.offset(Math.random() * 0.4, 0.3, Math.random() * 0.4);
      this.items.drop(aside, this.ground.item(name, count));
    }
    delete this.ground.server.entities[entity.id];
    entity._writeOthersNearby('entity_status', { entityId: entity.id, entityStatus: DEATH });
    // Remove it after its death animation.
    setTimeout(() => entity._writeOthersNearby('entity_destroy', { entityIds: [entity.id] }), 900);
  }

  #hunt(creature: Creature): Vec3 | undefined {
    const { position } = creature.entity;
    const distance = (player: SquidPlayer) => player.position.distanceTo(position);
    const [nearest] = this.ground.server.players
      .filter((player) => this.lives.isAlive(player) && distance(player) < SIGHT)
      .sort((a, b) => distance(a) - distance(b));
    const { foe } = creature;
    if (foe && !(this.lives.isAlive(foe) && distance(foe) < SIGHT)) creature.foe = undefined;
    const prey = creature.foe ?? nearest;
    if (!prey) return;
    const way = prey.position.minus(position);
    if (distance(prey) > 1.4 || Math.abs(way.y) > 1.6) return way.normalize().scaled(0.23);
    if (Date.now() - creature.bitAt > 1000) {
      creature.bitAt = Date.now();
      if (this.lives.feelsBlow(prey)) this.lives.hurt(prey, BITE, 'was slain by a monster');
    }
  }

  #wander(creature: Creature): Vec3 | undefined {
    if (Math.random() < 0.01) creature.way = Math.random() < 0.5 ? undefined : randomAngle();
    if (creature.way === undefined) return;
    return towards(creature.way, Date.now() - creature.struckAt < 3000 ? 0.2 : 0.08);
  }

  /** Moves one step over the ground, at most one block up or down. */
  async #move(creature: Creature, going: Vec3 | undefined): Promise<Vec3> {
    let at = creature.entity.position.clone();
    if (going) {
      const next = at.offset(going.x, 0, going.z);
      const up = next.offset(0, 1, 0);
      if (await this.#isFree(next)) at = next;
      else if ((await this.#isFree(up)) && (await this.#isFree(at.offset(0, 1, 0)))) at = up;
      else creature.way = undefined;
    }
    const below = await this.ground.at(at.offset(0, -0.05, 0));
    const falls = below.boundingBox === 'empty' && (await this.ground.at(at)).name !== 'water';
    if (falls) at.y -= 0.5;
    else at.y = Math.floor(at.y + 0.01);
    return at;
  }

  async #isFree(position: Vec3): Promise<boolean> {
    const feet = await this.ground.at(position);
    const head = await this.ground.at(position.offset(0, 1, 0));
    return feet.boundingBox === 'empty' && head.boundingBox === 'empty' && feet.name !== 'lava';
  }
}
