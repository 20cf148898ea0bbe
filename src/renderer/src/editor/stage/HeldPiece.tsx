import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '#shared/numbers';
import type { DrawnLayer, PlanGlow } from '#shared/rooms/drawing/plan';
import { layerTint } from '#shared/rooms/drawing/sceneKeys';
import type { Box, Polygon } from '#shared/rooms/manifest';
import { loadPlanAssets, type PlanAssets } from '../../room/draw/assets';
import { type Canvas, ctx2d, makeCanvas } from '../../room/draw/canvas';
import { drawRoomGlows, LIGHT_BLEND } from '../../room/draw/glows';
import { drawRoomLayers } from '../../room/draw/layers';
import type { EditorPack } from '../editorStore';
import styles from './Held.module.css';
import { useStageStore } from './stageStore';

/** Returns the files for drawing a piece, once all are loaded. */
function useAssets({ resolve }: EditorPack, layer: DrawnLayer, lights: readonly PlanGlow[]) {
  const [assets, setAssets] = useState<PlanAssets | null>(null);
  const { frame, pattern } = layer;
  const files = [frame.src, frame.mask, pattern?.def.tile, ...lights.map(({ src }) => src)].join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: load only when the files change
  useEffect(() => {
    let isWanted = true;
    loadPlanAssets(
      {
        layers: [layer, ...lights.map(({ owner }) => owner)],
        lights: [...lights],
        glows: [],
        particles: [],
      },
      resolve,
    ).then((loaded) => isWanted && setAssets(loaded.assets));
    return () => {
      isWanted = false;
    };
  }, [resolve, files]);
  return assets;
}

/** Returns a CSS clip path for the part of `box` inside a polygon of the room. */
function clipPath(polygon: Polygon, [x, y, w, h]: Box, scale: number) {
  const toCss = (place: number, from: number, length: number) =>
    `${clamp((place - from) * scale, -4, length * scale + 4).toFixed(1)}px`;
  return `polygon(${polygon.map(([px, py]) => `${toCss(px, x, w)} ${toCss(py, y, h)}`).join()})`;
}

interface HeldPieceProps {
  pack: EditorPack;
  layer: DrawnLayer;
  /** The room's lights, so that the item is as bright as the place below it. */
  lights: readonly PlanGlow[];
  /** The part of the room that the canvas shows. */
  box: Box;
  isShown: boolean;
  onDrawn?: () => void;
}

/** A single piece as the room would draw it, on a canvas that can be moved. */
export function HeldPiece({ pack, layer, lights, box, isShown, onDrawn }: HeldPieceProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const unlit = useRef<Canvas>(null);
  const { scale } = useStageStore((stage) => stage.viewport);
  const assets = useAssets(pack, layer, lights);
  const [x, y, w, h] = box;
  // An item's clip doesn't move with it, so apply it to the canvas and not to the picture.
  const clip = layer.kind === 'item' ? layer.clip?.[0] : undefined;
  const pictureKey = JSON.stringify([
    layer.frame.src,
    layerTint(layer),
    layer.kind === 'item' && [layer.scale.toFixed(2), layer.flip, layer.sink?.depth.toFixed(1)],
  ]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: moving the piece needs no new picture
  useLayoutEffect(() => {
    if (!assets || !canvas.current) return;
    const resolution = scale * devicePixelRatio;
    unlit.current = makeCanvas(w * resolution, h * resolution);
    canvas.current.width = unlit.current.width;
    canvas.current.height = unlit.current.height;
    const ctx = ctx2d(unlit.current);
    ctx.setTransform(resolution, 0, 0, resolution, -x * resolution, -y * resolution);
    const unclipped = clip ? { ...layer, clip: undefined } : layer;
    drawRoomLayers(ctx, [unclipped], pack.manifest.canvas, assets, resolution);
    ctx2d(canvas.current).drawImage(unlit.current, 0, 0);
    onDrawn?.();
  }, [assets, pictureKey, scale]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: relight whenever the picture changes
  useLayoutEffect(() => {
    if (!assets || !canvas.current || !unlit.current || lights.length === 0) return;
    const ctx = ctx2d(canvas.current);
    ctx.reset();
    ctx.drawImage(unlit.current, 0, 0);
    ctx.globalCompositeOperation = LIGHT_BLEND;
    ctx.scale(scale * devicePixelRatio, scale * devicePixelRatio);
    ctx.translate(-x, -y);
    drawRoomGlows(ctx, lights, pack.manifest.canvas, assets);
    ctx.resetTransform();
    ctx.globalCompositeOperation = 'destination-in';
    ctx.drawImage(unlit.current, 0, 0);
  }, [assets, pictureKey, scale, x, y]);

  return (
    <canvas
      ref={canvas}
      className={styles.piece}
      data-held={layer.kind}
      style={{
        width: w * scale,
        height: h * scale,
        translate: `${x * scale}px ${y * scale}px`,
        clipPath: clip && clipPath(clip, box, scale),
        visibility: isShown ? undefined : 'hidden',
      }}
    />
  );
}
