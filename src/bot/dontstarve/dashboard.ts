import type { DstSnapshot } from '#shared/dontstarve/snapshot';
import type { Place } from './place';

export function snapshotOf({ survivor }: Place): Partial<DstSnapshot> {
  const { frame } = survivor.sight;
  if (!frame) return {};
  const { self, world } = frame;
  return {
    prefab: survivor.prefab,
    health: self.hp,
    healthMax: self.hpmax,
    hunger: self.hunger,
    hungerMax: self.hungermax,
    sanity: self.sanity,
    sanityMax: self.sanitymax,
    day: world.day,
    season: world.season,
    phase: world.phase,
    temperature: self.temp,
    held: self.equip.hands?.p ?? null,
    x: self.x,
    z: self.z,
    items: self.inv.map(({ p, q }) => ({ prefab: p, count: q })),
  };
}
