/*
 * Describes a small pack in which `neutral` has two poses and `happy` only one.
 */
import type { FaceBox, FacePose, FacepackManifest } from '#shared/faces/pack';

/**
 * The box centres lie at y = 40 and y = 75, so `faceRigFor` computes a unit of 35.
 */
const EYES: FaceBox = [20, 30, 80, 50];
const MOUTH: FaceBox = [40, 70, 60, 80];

const pose = (name: string): FacePose => ({
  base: `${name}.webp`,
  eyes: { box: EYES, half: `${name}-half.webp`, closed: `${name}-closed.webp` },
  mouth: { box: MOUTH, aa: `${name}-aa.webp`, ee: `${name}-ee.webp` },
});

/** A small pack for tests. */
export const testPack: FacepackManifest = {
  format: 'kez-facepack',
  version: 1,
  character: 'Juk',
  canvas: [100, 140],
  expressions: {
    neutral: { poses: { c: pose('neutral'), l1: pose('neutral-l1') } },
    happy: { poses: { c: pose('happy') } },
  },
};
