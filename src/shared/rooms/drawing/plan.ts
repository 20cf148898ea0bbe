import type {
  Box,
  Component,
  Frame,
  ParticleSpec,
  PatternQuad,
  Polygon,
  RoomManifest,
} from '../manifest';
import type { RoomTime, SlotId } from '../names';
import { contactY, depthScale, placedItemZ, surfaceAt } from '../placement/depth';
import { type PlacementRegions, placementOf, placementRegions } from '../placement/regions';
import type { AreaSurface } from '../placement/surfaces';
import { findItem, type ResolvedPattern, resolvePattern, resolveSlots } from '../resolve';
import type { PlacedItem, RoomState } from '../state';

const AVATAR_Z = 100;

interface Painted {
  z: number;
  component: Component;
  frame: Frame;
  /** `null` keeps the picture's own colours. */
  tint: string | null;
  pattern?: ResolvedPattern;
  /** The planes of the pattern. Without them, it covers the whole picture. */
  quads?: PatternQuad[];
  /** Limits the drawing to these areas. */
  clip?: Polygon[];
}

export interface SlotLayer extends Painted {
  kind: 'slot';
  slot: SlotId;
  /** `null` is the whole canvas. */
  box: Box | null;
  cycle?: true;
}

interface AvatarLayer {
  kind: 'avatar';
  z: number;
  x: number;
  y: number;
  height: number;
}

export interface ItemLayer extends Painted {
  kind: 'item';
  /** Its index in the state's list. */
  index: number;
  x: number;
  y: number;
  scale: number;
  flip: boolean;
  /** `null` is the size of its picture. */
  size: [width: number, height: number] | null;
  /** How far it sinks into the surface. */
  sink: { depth: number; foot: number } | null;
}

/** The layers with a picture. */
export type DrawnLayer = SlotLayer | ItemLayer;
export type PlanLayer = DrawnLayer | AvatarLayer;

export interface PlanGlow {
  z: number;
  src: string;
  effect: Frame['effect'] | null;
  owner: DrawnLayer;
  tint?: string;
  cycle?: true;
}

export interface ParticleLayer {
  spec: ParticleSpec;
  area: Box;
  /** "outside" particles are seen through the window. */
  where: 'outside' | 'scene';
  owner: SlotLayer;
  /** Identifies the particles in all plans. */
  key: string;
}

/** Everything to draw, from the lowest to the highest. */
export interface RoomDrawPlan {
  state: RoomState;
  canvas: RoomManifest['canvas'];
  time: RoomTime;
  layers: PlanLayer[];
  /** The light of lamps behind the companion. */
  lights: PlanGlow[];
  glows: PlanGlow[];
  particles: ParticleLayer[];
}

const KIND_RANK = { slot: 0, avatar: 1, item: 2 };

export const frameFor = ({ frames }: Component, time: RoomTime) => frames[time] ?? frames.day;

/** Returns the pattern and its planes. */
const patterned = (component: Component, frame: Frame, pattern?: ResolvedPattern) => {
  const quads = frame.patternQuads ?? component.patternQuads;
  return pattern ? { pattern, ...(quads && { quads }) } : {};
};

const tintOf = ({ tintable }: Component, { mask }: Frame, tint?: string) =>
  (tintable && mask && tint) || null;

const slotLayers = (manifest: RoomManifest, state: RoomState, time: RoomTime) =>
  resolveSlots(manifest, state).map((shown): SlotLayer => {
    const { slot, component, cycle } = shown;
    const frame = frameFor(component, time);
    const tint = tintOf(component, frame, shown.tint);
    return {
      kind: 'slot',
      z: manifest.slots[slot]?.z ?? 0,
      slot,
      component,
      frame,
      // A cycling lamp adds its colour with the light.
      tint: tint && cycle ? '#ffffff' : tint,
      box: component.box ?? null,
      ...(tint && !cycle && patterned(component, frame, shown.pattern)),
      ...(cycle && { cycle }),
    };
  });

/** Returns the top that an item is on, unless it is only a line. */
function topUnder(regions: PlacementRegions, component: Component, item: PlacedItem) {
  if (placementOf(component) !== 'surface') return undefined;
  const index = surfaceAt(regions, item.x, contactY(regions, component, item));
  const surface = regions.surfaces[index];
  return surface?.kind === 'area' ? surface : undefined;
}

interface Standing {
  layer: ItemLayer;
  top?: AreaSurface;
}

function itemLayers(manifest: RoomManifest, state: RoomState, time: RoomTime): Standing[] {
  if (state.items.length === 0) return [];
  const regions = placementRegions(manifest, state);
  return state.items.flatMap((item, index) => {
    const component = findItem(manifest, item.id);
    if (!component) return [];
    const frame = frameFor(component, time);
    const tint = tintOf(component, frame, item.tint ?? component.defaultTint);
    const pattern = tint && resolvePattern(manifest, component, tint, item.pattern, item.accent);
    const own = item.scale && item.scale > 0 ? item.scale : 1;
    const scale = own * depthScale(regions, component, item.y);
    const top = topUnder(regions, component, item);
    const { box, foot = 0 } = component;
    const layer: ItemLayer = {
      kind: 'item',
      z: placedItemZ(regions, component, item),
      index,
      component,
      frame,
      x: item.x,
      y: item.y,
      scale,
      flip: item.flip === true,
      size: box ? [box[2], box[3]] : null,
      tint,
      sink: top && top.sink > 0 ? { depth: top.sink * scale, foot: foot * scale } : null,
      ...(top?.keep && { clip: [top.keep] }),
      ...(pattern && patterned(component, frame, pattern)),
    };
    return [{ layer, top }];
  });
}

/** Returns the front edges of furniture. They are drawn again in front of the items. */
function lipLayers(slots: readonly SlotLayer[], items: readonly Standing[]): SlotLayer[] {
  const tops = new Set(items.flatMap(({ top }) => (top?.lip ? [top] : [])));
  return [...tops].flatMap(({ slot, band, lip }) => {
    const layer = slots.find((candidate) => candidate.slot === slot);
    return layer && lip ? [{ ...layer, z: band[1], clip: [lip] }] : [];
  });
}

function glowOf(owner: DrawnLayer): PlanGlow[] {
  const { z, frame, tint } = owner;
  if (!frame.glow) return [];
  const glow = { z, src: frame.glow, effect: frame.effect ?? null, owner };
  if (!frame.glowTint) return [glow];
  if (owner.kind === 'slot' && owner.cycle) return [{ ...glow, cycle: true }];
  return [tint ? { ...glow, tint } : glow];
}

function lightOf(owner: DrawnLayer): PlanGlow[] {
  const { z, frame, tint } = owner;
  if (!frame.light) return [];
  const light = { z, src: frame.light, effect: null, owner };
  return [frame.glowTint && tint ? { ...light, tint } : light];
}

const particlesOf = (owner: SlotLayer, [width, height]: RoomManifest['canvas']) =>
  (owner.frame.particles ?? []).map((spec, index): ParticleLayer => {
    const isView = owner.slot === 'view';
    return {
      spec,
      area: spec.area ?? (isView ? owner.box : null) ?? [0, 0, width, height],
      where: spec.where ?? (isView ? 'outside' : 'scene'),
      owner,
      key: [owner.slot, owner.component.id, index, spec.kind].join(':'),
    };
  });

export function roomDrawPlan(
  manifest: RoomManifest,
  state: RoomState,
  time: RoomTime,
  options: { avatar?: boolean } = {},
): RoomDrawPlan {
  const { canvas } = manifest;
  const { x, y, height } = manifest.avatar;
  const avatar: AvatarLayer = { kind: 'avatar', z: AVATAR_Z, x, y, height };
  const slots = slotLayers(manifest, state, time);
  const items = itemLayers(manifest, state, time);
  const layers: PlanLayer[] = [
    ...slots,
    ...(options.avatar === false ? [] : [avatar]),
    ...items.map(({ layer }) => layer),
    ...lipLayers(slots, items),
  ].sort((a, b) => a.z - b.z || KIND_RANK[a.kind] - KIND_RANK[b.kind]);
  const owners = layers.flatMap((layer) =>
    layer.kind === 'avatar' || (layer.kind === 'slot' && layer.clip) ? [] : [layer],
  );
  return {
    state,
    canvas,
    time,
    layers,
    lights: owners.flatMap(lightOf),
    glows: owners.flatMap(glowOf),
    particles: owners.flatMap((layer) => (layer.kind === 'slot' ? particlesOf(layer, canvas) : [])),
  };
}

/** Returns the layers behind the companion, and those in front of her. */
export function splitAtAvatar({ layers }: RoomDrawPlan) {
  const at = layers.findIndex(({ kind }) => kind === 'avatar');
  return at < 0
    ? { back: layers, front: [] }
    : { back: layers.slice(0, at), front: layers.slice(at + 1) };
}

/** Returns the rectangle of an item. `natural` is the size of its picture. */
export function itemRect(
  { x, y, scale, size }: ItemLayer,
  natural: readonly [number, number],
): Box {
  const [width, height] = size ?? natural;
  const [w, h] = [width * scale, height * scale];
  return [x - w / 2, y - h, w, h];
}
