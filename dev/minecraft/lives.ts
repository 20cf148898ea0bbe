import type { Vec3 } from 'vec3';
import { ARRIVAL, type Ground } from './ground';
import { heldBy, type Items } from './items';
import { type SquidEntity, type SquidPlayer, Vector } from './squid';

/** A player's state that flying-squid doesn't keep. */
interface Life {
  isDead: boolean;
  /** The highest point since they last stood on something. */
  fellFrom: number | undefined;
  air: number;
  fire: number;
  hunger: number;
  hasMoved: boolean;
  struckAt: number;
}

const FULL = 20;
const EATING_MS = 1610;
/** In half seconds. */
const AIR = 30;
const HUNGER = 90;

const MATERIALS = ['wooden', 'stone', 'iron', 'diamond'];
/** The damage by material, and how many blows a second have their full force. */
const WEAPONS: Record<string, { damage: readonly number[]; speed: number }> = {
  sword: { damage: [4, 5, 6, 7], speed: 1.6 },
  axe: { damage: [7, 9, 9, 9], speed: 0.8 },
  pickaxe: { damage: [2, 3, 4, 5], speed: 1.2 },
};
const FIST = { damage: 1, speed: 4 };
/** How long after a blow no other one hurts. */
const IMMUNE_MS = 500;

function weaponOf(player: SquidPlayer): typeof FIST {
  const [material = '', kind = ''] = heldBy(player)?.name.split('_') ?? [];
  const weapon = WEAPONS[kind];
  const damage = weapon?.damage[MATERIALS.indexOf(material)];
  return weapon && damage ? { damage, speed: weapon.speed } : FIST;
}

interface Attack {
  attackedEntity: SquidEntity;
  damage: number;
  velocity: Vec3;
}

/** Health, hunger, falls, fire and death of players. */
export class Lives {
  readonly #lives = new WeakMap<SquidPlayer, Life>();
  /** The bags and places of players who have left. The library forgets them. */
  readonly #gone = new Map<string, Pick<SquidPlayer, 'position' | 'inventory'>>();
  /** When a player or a creature was last hurt by a blow. */
  readonly #sore = new WeakMap<SquidEntity, number>();
  /** Called when a player hits a creature. */
  onStruck: (entity: SquidEntity, by: SquidPlayer) => void = () => {};

  constructor(
    readonly ground: Ground,
    readonly items: Items,
  ) {
    const { server } = ground;
    server.on('newPlayer', (player: SquidPlayer) => this.#begin(player));
    server.on('tick', (_seconds, count) => {
      if (count % 10 === 0) for (const player of server.players) void this.#live(player, count);
    });
  }

  isAlive(player: SquidPlayer): boolean {
    return player.gameMode === 0 && !this.#of(player).isDead;
  }

  #of(player: SquidPlayer): Life {
    const life = this.#lives.get(player) ?? {
      isDead: false,
      fellFrom: undefined,
      air: AIR,
      fire: 0,
      hunger: 0,
      hasMoved: false,
      struckAt: 0,
    };
    this.#lives.set(player, life);
    return life;
  }

  #begin(player: SquidPlayer) {
    player.health = FULL;
    player.food = FULL;
    const before = this.#gone.get(player._client.username);
    // The library lets players arrive at their spawn point.
    player.findSpawnPoint = async () => {
      player.spawnPoint = before?.position ?? ARRIVAL.clone();
    };
    player.once('connected', () => {
      player.spawnPoint = ARRIVAL.clone();
      for (const [slot, item] of before?.inventory.slots.entries() ?? []) {
        if (item) player.inventory.updateSlot(slot, item);
      }
    });
    player.once('disconnected', () => void this.#gone.set(player.username, player));
    ignoreOldMovements(player);
    player.teleport = async (position) => this.move(player, position);
    player.on('attack', (attack: Attack) => this.#strike(player, attack));
    player.on('move', ({ position, onGround }) => this.#fall(player, position, onGround));
    player._client.on('use_item', () => this.#eat(player));
    player._client.on('client_command', ({ actionId }) => {
      // The library expects a number, but this version sends a word.
      if (actionId === 'perform_respawn' && this.#of(player).isDead) void this.#comeBack(player);
    });
  }

  /** Returns whether a blow hurts. After each one that does, others don't for a moment. */
  feelsBlow(entity: SquidEntity): boolean {
    const feels = Date.now() - (this.#sore.get(entity) ?? 0) >= IMMUNE_MS;
    if (feels) this.#sore.set(entity, Date.now());
    return feels;
  }

  hurt(player: SquidPlayer, amount: number, how: string) {
    if (!this.isAlive(player)) return;
    player.updateHealth(Math.max(0, player.health - amount));
    const sore = { entityId: player.id, entityStatus: 2 };
    player._client.write('entity_status', sore);
    player._writeOthersNearby('entity_status', sore);
    if (player.health > 0) return;
    this.#of(player).isDead = true;
    this.ground.server.broadcast(`${player.username} ${how}`);
    for (const [slot, item] of player.inventory.slots.entries()) {
      if (!item) continue;
      const aside = player.position.offset(Math.random() - 0.5, 0.5, Math.random() - 0.5);
      this.items.drop(aside, item, 800);
      player.inventory.slots[slot] = null;
    }
  }

  async #comeBack(player: SquidPlayer) {
    this.#lives.delete(player);
    player.position = player.spawnPoint.clone();
    // Let it disappear for those who saw the player die.
    player.updateAndSpawn();
    player._sendRespawn();
    player.sendSelfPosition();
    player._unloadAllChunks(true);
    player.loadedChunks = {};
    await player.worldSendInitialChunks();
    player.food = FULL;
    player.updateHealth(FULL);
    for (const [slot, item] of player.inventory.slots.entries()) {
      player.inventory.updateSlot(slot, item);
    }
    player.nearbyEntities = [];
    player.updateAndSpawn();
    player.worldSendRestOfChunks();
  }

  #strike(player: SquidPlayer, attack: Attack) {
    const life = this.#of(player);
    const { damage: fullDamage, speed } = weaponOf(player);
    const force = Math.min(1, ((Date.now() - life.struckAt) / 1000) * speed);
    life.struckAt = Date.now();
    const { attackedEntity } = attack;
    const damage = this.feelsBlow(attackedEntity) ? fullDamage * (0.2 + 0.8 * force ** 2) : 0;
    attack.velocity = new Vector(0, 0, 0);
    attack.damage = attackedEntity.type === 'player' ? 0 : damage;
    if (attackedEntity.type === 'player') {
      this.hurt(attackedEntity as SquidPlayer, damage, `was slain by ${player.username}`);
    } else {
      this.onStruck(attackedEntity, player);
    }
  }

  async #fall(player: SquidPlayer, position: Vec3, onGround: boolean) {
    const life = this.#of(player);
    life.hasMoved = true;
    const { name } = await this.ground.at(position);
    const isCaught = name === 'water' || name === 'ladder';
    const fellFrom = isCaught ? position.y : Math.max(life.fellFrom ?? position.y, position.y);
    life.fellFrom = onGround ? position.y : fellFrom;
    const depth = fellFrom - position.y;
    if (onGround && depth > 3.5) this.hurt(player, Math.floor(depth - 3), 'fell from a high place');
  }

  /** Moves a player without fall damage. */
  move(player: SquidPlayer, position: Vec3) {
    this.#of(player).fellFrom = undefined;
    player.sendSelfPosition(position);
    player.updateAndSpawn();
    player.worldSendRestOfChunks();
  }

  #eat(player: SquidPlayer) {
    const item = heldBy(player);
    const food = item && this.ground.registry.foodsByName[item.name];
    if (!food || player.food >= FULL) return;
    const slot = player.inventory.slots.indexOf(item);
    setTimeout(() => {
      const now = player.inventory.slots[slot];
      if (now?.type !== item.type) return;
      player.inventory.updateSlot(slot, this.ground.some(now, now.count - 1));
      player.updateFood(Math.min(FULL, player.food + food.foodPoints));
      player._client.write('entity_status', { entityId: player.id, entityStatus: 9 });
    }, EATING_MS);
  }

  /** Updates a player every half second. */
  async #live(player: SquidPlayer, tick: number) {
    if (!this.isAlive(player)) return;
    const life = this.#of(player);
    const feet = await this.ground.at(player.position);
    const head = await this.ground.at(player.position.offset(0, 1.62, 0));
    if (feet.name === 'lava') {
      life.fire = 6;
      this.hurt(player, 4, 'tried to swim in lava');
    } else if (life.fire > 0) {
      life.fire = feet.name === 'water' ? 0 : life.fire - 1;
      if (life.fire % 2) this.hurt(player, 1, 'burned to death');
    }
    life.air = head.name === 'water' ? life.air - 1 : AIR;
    if (life.air < 0) {
      life.air = 2;
      this.hurt(player, 2, 'drowned');
    }
    life.hunger += life.hasMoved ? 1 : 0.3;
    life.hasMoved = false;
    if (life.hunger > HUNGER) {
      life.hunger = 0;
      if (player.food > 0) player.updateFood(player.food - 1);
      else if (player.health > 1) this.hurt(player, 1, 'starved to death');
    }
    if (player.food >= 18 && player.health < FULL && tick % 80 === 0) {
      player.updateHealth(Math.min(FULL, player.health + 1));
    }
  }
}

/** Ignores movements that a player sent before they knew their new place, like the real game. */
function ignoreOldMovements(player: SquidPlayer) {
  const { sendPosition, sendSelfPosition } = player;
  let unconfirmed = 0;
  let newPlace = player.position;
  player.sendSelfPosition = (position) => {
    unconfirmed++;
    sendSelfPosition(position);
    newPlace = player.position.clone();
  };
  player._client.on('teleport_confirm', () => unconfirmed--);
  player.sendPosition = async (position, onGround) => {
    if (unconfirmed) return;
    await sendPosition(position, onGround);
    // The library handles a movement step by step, and the player may have been moved in between.
    if (unconfirmed) player.position = newPlace.clone();
  };
}
