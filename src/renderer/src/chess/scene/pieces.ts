/*
 * Models the chess pieces in code. Each type starts as a profile spun around the vertical axis, to
 * which the parts that aren't round are added, and everything is merged into one body geometry.
 * Some types also have a trim in a darker material, kept as a second mesh. PieceSet creates a
 * geometry the first time a type is built and reuses it for both colours, so a built piece is a
 * light group that doesn't own its shapes or materials.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  ExtrudeGeometry,
  Group,
  LatheGeometry,
  Mesh,
  MeshStandardMaterial,
  Shape,
  SphereGeometry,
  Vector2,
} from 'three';
import { mergeGeometries, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Colour } from '#shared/chess/state';
import { colourOf, type PieceCode, type PieceType, typeOf } from '../board/squares';

type Point = readonly [radius: number, height: number];

/** Returns points on a circle around this height, from one angle to another. */
const arc = (centre: number, radius: number, from: number, to: number, steps: number): Point[] =>
  Array.from({ length: steps + 1 }, (_, i) => {
    // Angles are in degrees, with 0 at the widest point and 90 at the top. The pawn's head starts
    // at -55, which gives a radius of 0.086 and a height of 0.517, close to the collar's last
    // point at 0.09 and 0.52.
    const angle = ((from + ((to - from) * i) / steps) * Math.PI) / 180;
    // A negative radius would put the point on the other side of the axis.
    return [Math.max(0, radius * Math.cos(angle)), centre + radius * Math.sin(angle)];
  });

/** The profile that is rotated into each piece, from the bottom up. */
// biome-ignore format: a line for each part of a piece
const PROFILES: Record<PieceType, readonly Point[]> = {
  p: [
    [0.3, 0], [0.3, 0.05], [0.27, 0.09], [0.19, 0.13], [0.135, 0.22], [0.105, 0.34], [0.095, 0.42],
    [0.16, 0.46], [0.16, 0.49], [0.09, 0.52],
    ...arc(0.64, 0.15, -55, 90, 10),
  ],
  r: [
    [0.32, 0], [0.32, 0.06], [0.29, 0.1], [0.22, 0.15], [0.185, 0.25], [0.17, 0.45], [0.185, 0.55],
    [0.25, 0.6], [0.26, 0.63], [0.26, 0.78], [0.2, 0.78], [0.2, 0.7], [0.13, 0.7], [0.13, 0.72],
    [0, 0.72],
  ],
  n: [
    [0.32, 0], [0.32, 0.06], [0.28, 0.1], [0.22, 0.15], [0.19, 0.2], [0.21, 0.26], [0.23, 0.3],
    [0, 0.3],
  ],
  b: [
    [0.3, 0], [0.3, 0.055], [0.27, 0.095], [0.2, 0.14], [0.14, 0.24], [0.105, 0.4], [0.095, 0.52],
    [0.17, 0.57], [0.17, 0.6], [0.1, 0.63],
    ...arc(0.76, 0.155, -70, 55, 8),
    [0.06, 0.93], [0, 1],
  ],
  q: [
    [0.34, 0], [0.34, 0.06], [0.3, 0.11], [0.23, 0.16], [0.16, 0.28], [0.12, 0.46], [0.105, 0.62],
    [0.175, 0.68], [0.175, 0.71], [0.105, 0.74], [0.19, 0.92], [0.22, 0.99], [0.145, 1], [0.1, 1.02],
    ...arc(1.06, 0.09, -30, 90, 8),
  ],
  k: [
    [0.35, 0], [0.35, 0.06], [0.31, 0.11], [0.24, 0.17], [0.17, 0.3], [0.125, 0.5], [0.11, 0.68],
    [0.18, 0.74], [0.18, 0.77], [0.11, 0.8], [0.2, 0.99], [0.22, 1.06], [0.14, 1.08], [0.09, 1.1],
    ...arc(1.13, 0.085, -20, 90, 8),
  ],
};

const box = (width: number, height: number, depth: number, x: number, y: number, z: number) =>
  new BoxGeometry(width, height, depth).translate(x, y, z);
const ball = (radius: number, x: number, y: number, z: number) =>
  new SphereGeometry(radius, 16, 12).translate(x, y, z);
/**
 * Calls the function for evenly spaced angles in radians, without repeating the first at the end:
 * a count of 4 gives 0, 90, 180 and 270 degrees.
 */
const around = <Part>(count: number, part: (angle: number) => Part) =>
  Array.from({ length: count }, (_, i) => part((i / count) * 2 * Math.PI));

/** The parts that aren't round. */
const ADDED: Record<PieceType, () => BufferGeometry[]> = {
  p: () => [],
  // The four battlements span radii 0.19 to 0.26, over the rim of the profile, and start at 0.755,
  // slightly below its top at 0.78, so that no gap shows.
  r: () => around(4, (angle) => box(0.1, 0.15, 0.07, 0, 0.83, 0.225).rotateY(angle + Math.PI / 4)),
  n: () => [knightHead()],
  b: () => [ball(0.048, 0, 1.01, 0)],
  q: () => [
    ball(0.042, 0, 1.17, 0),
    ...around(8, (angle) => ball(0.034, 0.195 * Math.cos(angle), 1, 0.195 * Math.sin(angle))),
  ],
  // The upright of the cross starts at 1.195, inside the ball that ends the profile at 1.215.
  k: () => [box(0.05, 0.21, 0.05, 0, 1.3, 0), box(0.155, 0.05, 0.05, 0, 1.31, 0)],
};

/**
 * Extrudes a side view of the head that looks along +x, shapes its thickness, then turns it to
 * look along +z. The eyes in TRIMS are placed by hand for the final position, so a change here may
 * need one there.
 */
function knightHead(): BufferGeometry {
  const outline = new Shape()
    .moveTo(-0.2, 0.22)
    .quadraticCurveTo(-0.3, 0.5, -0.22, 0.72)
    .quadraticCurveTo(-0.16, 0.86, -0.04, 0.92)
    .lineTo(0, 1.06)
    .lineTo(0.07, 0.92)
    .quadraticCurveTo(0.16, 0.88, 0.24, 0.76)
    .lineTo(0.4, 0.62)
    .quadraticCurveTo(0.44, 0.54, 0.38, 0.48)
    .quadraticCurveTo(0.28, 0.44, 0.2, 0.54)
    .quadraticCurveTo(0.12, 0.58, 0.08, 0.54)
    .quadraticCurveTo(0.06, 0.42, 0.18, 0.22)
    .closePath();
  const head = new ExtrudeGeometry(outline, {
    depth: 0.14,
    bevelThickness: 0.05,
    bevelSize: 0.03,
    bevelSegments: 2,
    curveSegments: 10,
  });
  // Centres the thickness on z = 0, from -0.12 to 0.12, so that the scaling below treats both
  // sides alike.
  head.translate(0, 0, -0.07);
  // Make the head broad at the neck and narrow at the ears, so that it doesn't look flat.
  const points = head.getAttribute('position');
  for (let i = 0; i < points.count; i++) {
    // At the neck, y = 0.22 gives a factor of 1.53, and at the ears, y = 1.06 gives 0.69.
    points.setZ(i, points.getZ(i) * (1.75 - points.getY(i)));
  }
  // Normals are computed again after the points have moved. Edges that bend by more than 0.7
  // radians, about 40 degrees, stay sharp.
  return toCreasedNormals(head.translate(0, 0.04, 0).rotateY(-Math.PI / 2), 0.7);
}

/** The darker parts: the slit in a bishop's mitre, and a knight's eyes. */
const TRIMS: Readonly<Partial<Record<PieceType, () => BufferGeometry>>> = {
  // The slit isn't cut out: it is a thin tilted box that sticks out slightly from the mitre.
  b: () => new BoxGeometry(0.19, 0.02, 0.13).rotateX((-38 * Math.PI) / 180).translate(0, 0.8, 0.1),
  n: () => mergeGeometries([-0.1, 0.1].map((side) => ball(0.032, side, 0.83, 0.1))),
};

const WOODS = {
  w: { body: ['#E9DFC6', 0.3], trim: ['#B5A273', 0.45] },
  b: { body: ['#46281A', 0.38], trim: ['#241109', 0.5] },
} as const;

/** Turn knights sideways, because only their profile looks like a horse. */
const KNIGHT_TURN = (80 * Math.PI) / 180;

function shapeOf(type: PieceType): BufferGeometry {
  const profile = PROFILES[type].map(([radius, height]) => new Vector2(radius, height));
  const parts = [new LatheGeometry(profile, 40), ...ADDED[type]()];
  // Geometries can only be merged if all or none of them have an index. The knight's head has
  // none, unlike the lathe, boxes and balls, so the index is removed from the others.
  return mergeGeometries(parts.map((part) => (part.index ? part.toNonIndexed() : part)));
}

/** Returns a cached shape, or creates it. */
function getOrCreate(
  cache: Map<PieceType, BufferGeometry>,
  type: PieceType,
  make: (type: PieceType) => BufferGeometry,
): BufferGeometry {
  const shape = cache.get(type) ?? make(type);
  cache.set(type, shape);
  return shape;
}

/** Builds pieces that share their shapes and materials. */
export class PieceSet {
  /**
   * Keyed by type without the colour, because only the materials differ between the sides. Trims
   * need their own map, as they use the same keys.
   */
  private readonly shapes = new Map<PieceType, BufferGeometry>();
  private readonly trims = new Map<PieceType, BufferGeometry>();
  private readonly woods = { w: wood('w'), b: wood('b') };

  build(code: PieceCode): Group {
    const type = typeOf(code);
    const { body, trim } = this.woods[colourOf(code)];
    const piece = new Group().add(new Mesh(getOrCreate(this.shapes, type, shapeOf), body));
    const trimOf = TRIMS[type];
    if (trimOf) piece.add(new Mesh(getOrCreate(this.trims, type, trimOf), trim));
    // The parts are turned instead of the group, so the group's own rotation stays at zero. Head
    // and eyes must turn by the same angle to stay aligned.
    if (type === 'n') for (const part of piece.children) part.rotation.y = KNIGHT_TURN;
    for (const part of piece.children) part.castShadow = true;
    return piece;
  }

  /**
   * Frees what all pieces built by this set share, so it belongs after the last of them has left
   * the scene.
   */
  dispose(): void {
    for (const shape of [...this.shapes.values(), ...this.trims.values()]) shape.dispose();
    for (const { body, trim } of Object.values(this.woods)) {
      body.dispose();
      trim.dispose();
    }
  }
}

function wood(colour: Colour) {
  const material = ([color, roughness]: readonly [string, number]) =>
    new MeshStandardMaterial({ color, roughness, metalness: 0.04 });
  const { body, trim } = WOODS[colour];
  return { body: material(body), trim: material(trim) };
}
