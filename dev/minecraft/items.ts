import type { Block } from 'prismarine-block';
import type { Item } from 'prismarine-item';
import type { Vec3 } from 'vec3';
import type { Ground } from './ground';
import { type SquidObject, type SquidPlayer, Vector } from './squid';

const SURVIVES_MS = 300_000;
/** For two seconds, nobody can pick up what a player has thrown. */
const THROWN_MS = 2000;
const TICK_MS = 50;
const HAND = 1.3;
const HOTBAR = 36;
const SLOTS = [...Array(9).keys()]
  .map((slot) => slot + HOTBAR)
  .concat([...Array(27).keys()].map((slot) => slot + 9));

export const heldBy = (player: SquidPlayer): Item | null =>
  player.inventory.slots[HOTBAR + player.heldItemSlot] ?? null;

/** Returns how far an item flies and slides that a player throws, looking `down` by this angle. */
function throwDistance(down: number): number {
  let speed = Math.cos(down) * 0.3;
  let rise = 0.1 - Math.sin(down) * 0.3;
  let distance = 0;
  for (let height = HAND; height > 0; height += rise) {
    distance += speed;
    speed *= 0.98;
    rise = (rise - 0.04) * 0.98;
  }
  return distance + speed * 1.4;
}

interface Digging {
  position: Vec3;
  block: Block;
  dropBlock: boolean;
}

/** Items in bags and on the ground. */
export class Items {
  constructor(readonly ground: Ground) {
    const { server } = ground;
    // Keep items where they land: the library lets them fall through the ground or fly off.
    const spawnObject = server.spawnObject.bind(server);
    server.spawnObject = (type, world, position, options) => {
      const still = { ...options, velocity: new Vector(0, 0, 0) };
      const object = spawnObject(type, world, position, still);
      object.size = null;
      setTimeout(() => this.#settle(object), 60);
      return object;
    };
    server.on('newPlayer', (player: SquidPlayer) => {
      player.collect = (object) => this.#collect(object);
      player.on('dug', (digging: Digging) => {
        // The library lets stone drop without a pickaxe.
        digging.dropBlock &&= digging.block.canHarvest(heldBy(player)?.type ?? null);
        this.#letFall(digging.position);
      });
      this.#updateLater(player);
    });
  }

  /** Updates players' bags only with the next tick, and all slots together, like the game. */
  #updateLater({ _client: client, inventory }: SquidPlayer) {
    const { write } = client;
    const waiting: object[] = [];
    const send = () => {
      for (const fields of waiting.splice(0)) {
        const { slot } = fields as { slot: number };
        const item = this.ground.Item.toNotch(inventory.slots[slot] ?? null);
        write.call(client, 'set_slot', { ...fields, item });
      }
    };
    client.write = (packet, fields) => {
      if (packet !== 'set_slot') return write.call(client, packet, fields);
      if (waiting.push(fields) === 1) setTimeout(send, TICK_MS);
    };
  }

  /** Lets items fall that were on top of a block. */
  #letFall(block: Vec3) {
    for (const entity of Object.values(this.ground.server.entities)) {
      const isOnTop =
        entity.type === 'object' && entity.position.floored().equals(block.offset(0, 1, 0));
      if (isOnTop) setTimeout(() => this.#settle(entity as SquidObject), 60);
    }
  }

  async #settle(object: SquidObject) {
    const place = object.position.clone();
    place.y = Math.floor(place.y) + 0.1;
    while (place.y > 1 && (await this.ground.at(place.offset(0, -1, 0))).boundingBox === 'empty') {
      place.y--;
    }
    if (this.ground.server.entities[object.id]) await object.sendPosition(place, true);
  }

  /** The closest player gets it. */
  #collect(object: SquidObject) {
    const [player] = this.ground.server.players
      .filter(({ health }) => health > 0)
      .sort(
        (a, b) => a.position.distanceTo(object.position) - b.position.distanceTo(object.position),
      );
    const kind = this.ground.registry.items[object.itemId];
    if (!player || !kind || !this.ground.server.entities[object.id]) return;
    const left = this.give(player, this.ground.item(kind.name, object.itemCount));
    if (left === object.itemCount) return;
    const taken = {
      collectedEntityId: object.id,
      collectorEntityId: player.id,
      pickupItemCount: object.itemCount - left,
    };
    player._client.write('collect', taken);
    player._writeOthersNearby('collect', taken);
    object.itemCount = left;
    if (!left) object.destroy();
  }

  /** Puts an item into a player's bag, and returns how many didn't fit. */
  give({ inventory }: SquidPlayer, item: Item): number {
    let left = item.count;
    const fill = (slot: number, there: number) => {
      const added = Math.min(left, item.stackSize - there);
      if (added > 0) inventory.updateSlot(slot, this.ground.some(item, there + added));
      left -= Math.max(0, added);
    };
    for (const slot of SLOTS) {
      const there = inventory.slots[slot];
      if (left && there?.type === item.type) fill(slot, there.count);
    }
    for (const slot of SLOTS) if (left && !inventory.slots[slot]) fill(slot, 0);
    return left;
  }

  drop(position: Vec3, item: Item | null, pickupTime = 400) {
    if (!item) return undefined;
    const { server, registry } = this.ground;
    const type = registry.entitiesByName.item?.id ?? 0;
    return server.spawnObject(type, server.overworld, position.clone(), {
      itemId: item.type,
      itemCount: item.count,
      pickupTime,
      deathTime: SURVIVES_MS,
    });
  }

  /** Throws an item in the direction in which a player looks. */
  toss({ position, yaw, pitch }: SquidPlayer, item: Item | null) {
    const [turn, down] = [yaw, pitch].map((angle) => ((angle || 0) / 128) * Math.PI);
    const ahead = new Vector(-Math.sin(turn ?? 0), 0, Math.cos(turn ?? 0));
    const thrown = this.drop(position.offset(0, HAND, 0), item, THROWN_MS);
    // Show it in the player's hands first. It lands a moment later.
    setTimeout(async () => {
      let steps = throwDistance(down ?? 0);
      const land = () => position.offset(0, 0.3, 0).plus(ahead.scaled(steps));
      while (steps > 0 && (await this.ground.at(land())).boundingBox === 'block') steps -= 0.5;
      await thrown?.sendPosition(land(), false);
    }, 30);
  }
}
