import type { DrawnLayer, RoomDrawPlan } from '#shared/rooms/drawing/plan';
import { codeTile, type MipTile, mipTile } from '#shared/rooms/patterns/tiles';
import type { Picture } from './canvas';
import type { Resolve, RoomFileError } from './files';
import {
  type GlowPicture,
  loadPatternTileGrey,
  loadRoomGlow,
  loadRoomGlowGrey,
  loadRoomImage,
  loadRoomMask,
  type Mask,
} from './pictures';

/** The pictures of one pack, by their paths in it. */
export interface PlanAssets {
  images: Map<string, Picture>;
  masks: Map<string, Mask>;
  glows: Map<string, GlowPicture | null>;
  /** Of those that are given a colour. */
  glowsGrey: Map<string, GlowPicture | null>;
  tiles: Map<string, MipTile>;
}

export const emptyAssets = (): PlanAssets => ({
  images: new Map(),
  masks: new Map(),
  glows: new Map(),
  glowsGrey: new Map(),
  tiles: new Map(),
});

/** Loads what a plan needs and `assets` lacks. A file that fails is told, and left out. */
export async function loadPlanAssets(
  plan: Pick<RoomDrawPlan, 'layers' | 'lights' | 'glows' | 'particles'>,
  resolve: Resolve,
  assets = emptyAssets(),
) {
  const errors: RoomFileError[] = [];
  const wanted: Promise<void>[] = [];
  const want = <T>(into: Map<string, T>, file: string, load: (url: string) => Promise<T>) => {
    if (into.has(file)) return;
    const loading = load(resolve(file)).then(
      (loaded) => void into.set(file, loaded),
      (error) => void errors.push({ file, message: error?.message ?? String(error) }),
    );
    wanted.push(loading);
  };

  for (const layer of plan.layers) {
    if (layer.kind === 'avatar') continue;
    const { frame, tint, pattern } = layer;
    want(assets.images, frame.src, loadRoomImage);
    if (tint && frame.mask) want(assets.masks, frame.mask, loadRoomMask);
    if (frame.glass && plan.particles.length > 0) want(assets.masks, frame.glass, loadRoomMask);
    if (pattern?.def.tile)
      want(assets.tiles, pattern.def.tile, async (url) => mipTile(await loadPatternTileGrey(url)));
  }
  for (const { src, tint, cycle } of [...plan.lights, ...plan.glows]) {
    want(assets.glows, src, loadRoomGlow);
    if (tint || cycle) want(assets.glowsGrey, src, loadRoomGlowGrey);
  }
  await Promise.all(wanted);
  return { assets, errors };
}

/** Lets go of what none of the plans shows: a room stays on the desktop for days. */
export function keepAssets(assets: PlanAssets, plans: readonly RoomDrawPlan[]) {
  const layers = plans.flatMap((plan) => plan.layers.filter((layer) => layer.kind !== 'avatar'));
  const used = new Set<unknown>(
    layers.flatMap(({ frame, pattern }) => [...Object.values(frame), pattern?.def.tile]),
  );
  for (const files of Object.values<Map<string, unknown>>({ ...assets }))
    for (const file of files.keys()) if (!used.has(file)) files.delete(file);
}

const codeTiles = new Map<string, MipTile>();

/** One repeat of a layer's pattern, if it has one that could be loaded. */
export function layerTile({ pattern }: DrawnLayer, tiles: PlanAssets['tiles']): MipTile | null {
  if (!pattern) return null;
  const { id, tile } = pattern.def;
  if (tile) return tiles.get(tile) ?? null;
  const known = codeTiles.get(id);
  if (known) return known;
  const grey = codeTile(id);
  if (!grey) return null;
  const made = mipTile(grey);
  codeTiles.set(id, made);
  return made;
}
