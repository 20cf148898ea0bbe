import type { Bot } from 'mineflayer';
import { pause } from '../../../main/service/pause';
import { Vec3 } from '../libraries';
import { isAir, isCommon } from './blocks';

const SIDE = 16;
/** How much of each interval reading may take, so that it doesn't delay anything else. */
const READ_MS = 4;
const READ_EVERY_MS = 50;
const PATIENCE_MS = 5000;
/** How far below and above her it searches for common blocks. */
const DEPTH = 24;
const HEIGHT = 16;
const GLIMPSE_STEP = 3;

type BlocksByType = Map<number, Vec3[]>;

const columnKey = (x: number, z: number) => `${x},${z}`;

/**
 * Finds blocks. The library's own search takes seconds, because it creates an object for each
 * block. This one reads the state numbers once and keeps the places of the rarer blocks.
 */
export class Land {
  private readonly typeOf: Uint16Array;
  private readonly common: Uint8Array;
  private readonly air: Uint8Array;
  private readonly columns = new Map<string, Map<number, BlocksByType>>();
  private unread: { x: number; y: number; z: number }[] = [];
  private timer: NodeJS.Timeout | undefined;
  private readonly at = new Vec3(0, 0, 0);

  constructor(private readonly bot: Bot) {
    const states = Object.entries(bot.registry.blocksByStateId);
    const count = states.reduce((max, [id]) => Math.max(max, Number(id)), 0) + 1;
    this.typeOf = new Uint16Array(count);
    this.common = new Uint8Array(count);
    this.air = new Uint8Array(count);
    for (const [id, { id: type, name }] of states) {
      this.typeOf[Number(id)] = type;
      this.common[Number(id)] = isCommon(name) ? 1 : 0;
      this.air[Number(id)] = isAir(name) ? 1 : 0;
    }
    bot.on('chunkColumnLoad', ({ x, z }) => this.queue(x / SIDE, z / SIDE));
    bot.on('chunkColumnUnload', ({ x, z }) => {
      this.columns.delete(columnKey(x / SIDE, z / SIDE));
    });
    bot.on('blockUpdate', (before, after) => {
      if (after && before?.type !== after.type) this.change(after.position, before?.type, after);
    });
    for (const { chunkX, chunkZ } of bot.world.getColumns()) {
      this.queue(Number(chunkX), Number(chunkZ));
    }
  }

  /** Whether all land around her has been read. */
  get isKnown(): boolean {
    return this.unread.length === 0;
  }

  /** Waits until the land has been read, but only briefly. */
  async read(signal: AbortSignal): Promise<void> {
    for (let ms = 0; ms < PATIENCE_MS && !this.isKnown; ms += READ_EVERY_MS) {
      await pause(READ_EVERY_MS, signal);
    }
  }

  stop(): void {
    clearInterval(this.timer);
    this.timer = undefined;
    this.unread = [];
  }

  /** Returns a block's state number: 0 for air, and for land that isn't loaded. */
  state(x: number, y: number, z: number): number {
    this.at.set(x, y, z);
    return this.bot.world.getBlockStateId(this.at) || 0;
  }

  /** Whether a block can be seen or reached from some side. */
  isOpen({ x, y, z }: Vec3): boolean {
    return [
      [x, y + 1, z],
      [x + 1, y, z],
      [x - 1, y, z],
      [x, y, z + 1],
      [x, y, z - 1],
    ].some(([x = 0, y = 0, z = 0]) => this.air[this.state(x, y, z)]);
  }

  /** Returns up to `count` blocks of these types, the nearest first. */
  find(
    types: readonly number[],
    within: number,
    count = 1,
    fits: (place: Vec3) => boolean = () => true,
  ): Vec3[] {
    const { blocks } = this.bot.registry;
    const common = types.filter((type) => isCommon(blocks[type]?.name ?? ''));
    const noted = types.filter((type) => !common.includes(type));
    const found = noted.length > 0 ? this.noted(noted, within, count, fits) : [];
    return found.length < count && common.length > 0
      ? [...found, ...this.around(common, within, count - found.length, fits)]
      : found;
  }

  /** Finds something large, such as water, without checking every block. */
  glimpse(types: readonly number[], within: number): Vec3 | undefined {
    const wanted = new Set(types);
    const { x, y, z } = this.bot.entity.position.floored();
    for (let r = 0; r <= within; r += GLIMPSE_STEP) {
      for (let dx = -r; dx <= r; dx += GLIMPSE_STEP) {
        const isEdge = Math.abs(dx) === r;
        for (let dz = -r; dz <= r; dz += isEdge || r === 0 ? GLIMPSE_STEP : 2 * r) {
          for (let dy = HEIGHT / 2; dy >= -HEIGHT / 2; dy--) {
            const state = this.state(x + dx, y + dy, z + dz);
            if (this.air[state]) continue;
            if (wanted.has(this.typeOf[state] ?? 0)) return new Vec3(x + dx, y + dy, z + dz);
            // Everything below is hidden.
            break;
          }
        }
      }
    }
    return undefined;
  }

  /** Returns the types of all blocks whose names fit. */
  types(fits: (name: string) => boolean): number[] {
    return this.bot.registry.blocksArray.flatMap(({ id, name }) => (fits(name) ? [id] : []));
  }

  private noted(
    types: readonly number[],
    within: number,
    count: number,
    fits: (place: Vec3) => boolean,
  ): Vec3[] {
    const me = this.bot.entity.position;
    const reach = Math.ceil(within / SIDE);
    const [cx, cy, cz] = [me.x, me.y, me.z].map((at) => Math.floor(at / SIDE)) as [
      number,
      number,
      number,
    ];
    const near: { place: Vec3; distance: number }[] = [];
    for (let x = cx - reach; x <= cx + reach; x++) {
      for (let z = cz - reach; z <= cz + reach; z++) {
        const column = this.columns.get(columnKey(x, z));
        for (let y = cy - reach; column && y <= cy + reach; y++) {
          const section = column.get(y);
          for (const type of section ? types : []) {
            for (const place of section?.get(type) ?? []) {
              const distance = place.distanceTo(me);
              if (distance <= within) near.push({ place, distance });
            }
          }
        }
      }
    }
    near.sort((a, b) => a.distance - b.distance);
    const found: Vec3[] = [];
    for (const { place } of near) {
      if (found.length === count) break;
      if (fits(place)) found.push(place);
    }
    return found;
  }

  /** Checks every block, in shells around her. */
  private around(
    types: readonly number[],
    within: number,
    count: number,
    fits: (place: Vec3) => boolean,
  ): Vec3[] {
    const wanted = new Set(types);
    const { x: mx, y: my, z: mz } = this.bot.entity.position.floored();
    const found: Vec3[] = [];
    for (let r = 0; r <= within; r++) {
      for (let x = -r; x <= r; x++) {
        for (let y = Math.max(-r, -DEPTH); y <= Math.min(r, HEIGHT); y++) {
          const isShell = Math.abs(x) === r || Math.abs(y) === r;
          for (let z = -r; z <= r; z += isShell ? 1 : Math.max(1, 2 * r)) {
            if (!wanted.has(this.typeOf[this.state(mx + x, my + y, mz + z)] ?? 0)) continue;
            const place = new Vec3(mx + x, my + y, mz + z);
            if (fits(place)) found.push(place);
            if (found.length === count) return found;
          }
        }
      }
    }
    return found;
  }

  private change(
    place: Vec3,
    before: number | undefined,
    after: { type: number; stateId?: number },
  ) {
    const { x, y, z } = place;
    const column = this.columns.get(columnKey(Math.floor(x / SIDE), Math.floor(z / SIDE)));
    const section = column?.get(Math.floor(y / SIDE));
    if (!section) return;
    const old = before !== undefined && section.get(before);
    if (old)
      section.set(
        before,
        old.filter((other) => !other.equals(place)),
      );
    if (!this.common[after.stateId ?? 0]) {
      section.set(after.type, [...(section.get(after.type) ?? []), place.clone()]);
    }
  }

  private queue(x: number, z: number): void {
    const { minY = 0, height = 256 } = this.bot.game as { minY?: number; height?: number };
    for (let y = minY / SIDE; y < (minY + height) / SIDE; y++) this.unread.push({ x, y, z });
    this.timer ??= setInterval(() => this.readOn(), READ_EVERY_MS);
  }

  private readOn(): void {
    const end = performance.now() + READ_MS;
    while (performance.now() < end) {
      const next = this.unread.pop();
      if (!next) {
        this.stop();
        return;
      }
      this.note(next.x, next.y, next.z);
    }
  }

  private note(cx: number, cy: number, cz: number): void {
    const column = this.bot.world.getColumn(cx, cz);
    if (!column) return;
    const key = columnKey(cx, cz);
    const sections = this.columns.get(key) ?? new Map<number, BlocksByType>();
    this.columns.set(key, sections);
    const found: BlocksByType = new Map();
    sections.set(cy, found);
    const at = new Vec3(0, 0, 0);
    for (let y = 0; y < SIDE; y++) {
      for (let z = 0; z < SIDE; z++) {
        for (let x = 0; x < SIDE; x++) {
          const state = column.getBlockStateId(at.set(x, cy * SIDE + y, z));
          if (!state || this.common[state]) continue;
          const type = this.typeOf[state] ?? 0;
          const place = new Vec3(cx * SIDE + x, at.y, cz * SIDE + z);
          const others = found.get(type);
          if (others) others.push(place);
          else found.set(type, [place]);
        }
      }
    }
  }
}
