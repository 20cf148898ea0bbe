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

/** The loaded pictures of one pack, by path. */
export interface PlanAssets {
  images: Map<string, Picture>;
  masks: Map<string, Mask>;
  glows: Map<string, GlowPicture | null>;
  /** Grey versions, for lights that get a colour. */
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

/** Loads the files of a plan that `assets` lacks. Files that fail are returned as errors. */
export async function loadPlanAssets(
  plan: Pick<RoomDrawPlan, 'layers' | 'lights' | 'glows' | 'particles'>,
  resolve: Resolve,
  assets = emptyAssets(),
) {
  const errors: RoomFileError[] = [];
  const pending: Promise<void>[] = [];
  const request = <T>(into: Map<string, T>, file: string, load: (url: string) => Promise<T>) => {
    if (into.has(file)) return;
    const loading = load(resolve(file)).then(
      (loaded) => void into.set(file, loaded),
      (error) => void errors.push({ file, message: error?.message ?? String(error) }),
    );
    pending.push(loading);
  };

  for (const layer of plan.layers) {
    if (layer.kind === 'avatar') continue;
    const { frame, tint, pattern } = layer;
    request(assets.images, frame.src, loadRoomImage);
    if (tint && frame.mask) request(assets.masks, frame.mask, loadRoomMask);
    if (frame.glass && plan.particles.length > 0) request(assets.masks, frame.glass, loadRoomMask);
    if (pattern?.def.tile)
      request(assets.tiles, pattern.def.tile, async (url) =>
        mipTile(await loadPatternTileGrey(url)),
      );
  }
  for (const { src, tint, cycle } of [...plan.lights, ...plan.glows]) {
    request(assets.glows, src, loadRoomGlow);
    if (tint || cycle) request(assets.glowsGrey, src, loadRoomGlowGrey);
  }
  await Promise.all(pending);
  return { assets, errors };
}

/** Frees pictures that no plan shows, because a room stays on the desktop for days. */
export function keepAssets(assets: PlanAssets, plans: readonly RoomDrawPlan[]) {
  const layers = plans.flatMap((plan) => plan.layers.filter((layer) => layer.kind !== 'avatar'));
  const used = new Set<unknown>(
    layers.flatMap(({ frame, pattern }) => [...Object.values(frame), pattern?.def.tile]),
  );
  for (const files of Object.values<Map<string, unknown>>({ ...assets }))
    for (const file of files.keys()) if (!used.has(file)) files.delete(file);
}

const codeTiles = new Map<string, MipTile>();

/** Returns one repeat of a layer's pattern; `null` if there is none. */
export function layerTile({ pattern }: DrawnLayer, tiles: PlanAssets['tiles']): MipTile | null {
  if (!pattern) return null;
  const { id, tile } = pattern.def;
  if (tile) return tiles.get(tile) ?? null;
  const known = codeTiles.get(id);
  if (known) return known;
  const grey = codeTile(id);
  if (!grey) return null;
  const tileFromCode = mipTile(grey);
  codeTiles.set(id, tileFromCode);
  return tileFromCode;
}
