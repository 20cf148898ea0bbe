import { poseOf } from '#shared/faces/layers';
import { type FaceBox, type FacepackManifest, resolveExpressionName } from '#shared/faces/pack';
import { FACE_NEUTRAL } from '#shared/faces/vocabulary';

/** The geometry of a head, in pixels of the face pack. */
export interface FaceRig {
  w: number;
  h: number;
  neckX: number;
  neckY: number;
  /** Everything above moves with the head, and nothing below `bandBottom` does. */
  bandTop: number;
  bandBottom: number;
  face: { cx: number; cy: number; rx: number; ry: number };
  /** The distance from the eyes to the mouth. */
  unit: number;
}

const boxCentre = ([x0, y0, x1, y1]: FaceBox) => ({ x: (x0 + x1) / 2, y: (y0 + y1) / 2 });

/**
 * Computes the geometry from the eyes and the mouth. Returns `undefined` if the pack doesn't have
 * both.
 */
export function faceRigFor(pack: FacepackManifest): FaceRig | undefined {
  const usual = resolveExpressionName(pack, pack.default_expression ?? FACE_NEUTRAL);
  const { eyes, mouth } = poseOf(pack, usual ?? FACE_NEUTRAL, pack.default_pose ?? 'c') ?? {};
  if (!eyes?.box || !mouth?.box) return undefined;
  const [w, h] = pack.canvas;
  const [eye, lips] = [boxCentre(eyes.box), boxCentre(mouth.box)];
  const unit = Math.max(8, lips.y - eye.y);
  const centre = pack.anchor?.face?.[0] ?? (eye.x + lips.x) / 2;
  const chin = Math.min(h, lips.y + 0.55 * unit);
  const [left, , right] = eyes.box;
  return {
    w,
    h,
    neckX: centre,
    neckY: Math.min(h, chin + 0.3 * unit),
    bandTop: chin - 0.15 * unit,
    bandBottom: Math.min(h, chin + 0.75 * unit),
    face: {
      cx: centre,
      cy: (eye.y + chin) / 2 + 0.05 * unit,
      rx: 0.62 * Math.max(unit, right - left),
      ry: (chin - (eye.y - 0.45 * unit)) / 2,
    },
    unit,
  };
}
