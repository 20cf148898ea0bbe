/*
 * Builds the static scenery: the table top at height 0, the board standing on it, and a mug and a
 * notebook on either side. Each builder returns a new object with its own geometries and
 * materials, for the caller to add to a scene. Heights are stacked by hand, so the exported
 * constants must agree with the boxes in buildBoard and squaresOf. Textures on the board are laid
 * out by position, so neighbouring boxes continue the same grain.
 */
import {
  BoxGeometry,
  type BufferGeometry,
  CircleGeometry,
  CylinderGeometry,
  Group,
  LatheGeometry,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  TorusGeometry,
  Vector2,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { woodTexture } from './wood';

// A square is one unit wide, and the board's centre is the origin.

/** The height of the squares, on which pieces stand. */
export const BOARD_TOP = 0.53;
/**
 * The rim strips are centred at 0.515 and 0.09 high, so they end at 0.56, which is 0.03 above the
 * squares.
 */
export const FRAME_TOP = 0.56;
/** Half the width of the board with its frame. */
export const SLAB_HALF = 4.6;

const plain = (color: string, roughness: number) =>
  new MeshStandardMaterial({ color, roughness, metalness: 0.02 });

function solid(shape: BufferGeometry, material: MeshStandardMaterial): Mesh {
  const mesh = new Mesh(shape, material);
  mesh.castShadow = true;
  mesh.receiveShadow = true;
  return mesh;
}

/** The table below the board. */
export function buildTable(): Object3D {
  const wood = woodTexture({
    base: '#7a522e',
    band: '#6c4928',
    fibre: '#52351d',
    seed: 11,
    boards: 4,
    grain: 1.6,
  });
  // One tile covers 200 / 15, about 13.3 units, so each of its four boards is about 3.3 units
  // wide.
  wood.repeat.set(15, 15);
  const material = new MeshStandardMaterial({ map: wood, roughness: 0.62, metalness: 0.02 });
  const table = new Mesh(new PlaneGeometry(200, 200).rotateX(-Math.PI / 2), material);
  table.receiveShadow = true;
  return table;
}

const box = (width: number, height: number, depth: number, x: number, y: number, z: number) =>
  new BoxGeometry(width, height, depth).translate(x, y, z);

/** Projects a texture onto a shape from above. It repeats every `tile` units. */
function laidOver(shape: BufferGeometry, tile: number, isTurned = false): BufferGeometry {
  // Texture coordinates come from the positions, so a shape must be moved to its final place
  // before this call.
  const { position, normal, uv } = shape.attributes;
  if (!position || !normal || !uv) throw new Error('a shape without a surface');
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    // Side faces have a constant x, so they take z instead; otherwise the texture would be smeared
    // into stripes. In the same way, only faces that point up or down use z for the second axis.
    const along = Math.abs(normal.getX(i)) > 0.5 ? z : x;
    const across = Math.abs(normal.getY(i)) > 0.5 ? z : y;
    // The grain runs along the first coordinate. Turning gives it to z, for the strips that run
    // that way. With a tile of 5, x = 2.5 gives 0.5, and negative values work because the texture
    // repeats.
    uv.setXY(i, (isTurned ? z : along) / tile, (isTurned ? x : across) / tile);
  }
  return shape;
}

export function buildBoard(): Object3D {
  const frame = new MeshStandardMaterial({
    map: woodTexture({ base: '#4a2c18', band: '#3a2111', fibre: '#1f1008', seed: 29 }),
    roughness: 0.5,
    metalness: 0.02,
  });
  // The slab ends at 0.47, where strips and squares begin. Two strips span the full 9.2 units, and
  // the other two fit between them with a length of 8.
  const rim = mergeGeometries([
    laidOver(box(9.2, 0.47, 9.2, 0, 0.235, 0), SLAB_HALF),
    ...[-4.3, 4.3].flatMap((edge) => [
      laidOver(box(9.2, 0.09, 0.6, 0, 0.515, edge), SLAB_HALF),
      laidOver(box(0.6, 0.09, 8, edge, 0.515, 0), SLAB_HALF, true),
    ]),
  ]);
  // The map is multiplied by the material's colour, so a white base leaves that colour as it is
  // and one texture serves both kinds of square.
  const grain = woodTexture({
    base: '#ffffff',
    band: '#c9b48e',
    fibre: '#8a7350',
    seed: 5,
    grain: 0.45,
  });
  const squares = (['light', 'dark'] as const).map((kind) => {
    const { color, roughness } = SQUARES[kind];
    const material = new MeshStandardMaterial({ color, roughness, metalness: 0.02, map: grain });
    // Merging the 32 squares of a kind makes them a single mesh.
    return solid(mergeGeometries(squaresOf(kind)), material);
  });
  return new Group().add(solid(rim, frame), ...squares);
}

const SQUARES = {
  light: { color: '#E7D9B4', roughness: 0.55 },
  dark: { color: '#3A5140', roughness: 0.58 },
};

function squaresOf(kind: keyof typeof SQUARES): BufferGeometry[] {
  // Index 0 is the corner at x = -3.5, z = 3.5, and is dark because its column and row add up to
  // 0. Index 1 is light, and index 8, one row towards -z, is light too.
  const isThis = (i: number) => ((i % 8) + Math.floor(i / 8)) % 2 === (kind === 'dark' ? 0 : 1);
  return Array.from({ length: 64 }, (_, i) => i)
    .filter(isThis)
    .map((i) => laidOver(box(1, 0.06, 1, (i % 8) - 3.5, 0.5, 3.5 - Math.floor(i / 8)), 5));
}

/** The user's mug at the right, and the companion's notebook with a pencil at the left. */
export function buildThings(): Object3D {
  const things = new Group().add(mug(), notebook());
  things.name = 'things';
  return things;
}

function mug(): Object3D {
  const glaze = plain('#5d8298', 0.35);
  // The profile goes up the outside, over the rim and down the inside. It stops at 0.9, below the
  // coffee at 1.04, which hides that there is no inner floor.
  const wall = [
    [0, 0],
    [0.62, 0],
    [0.72, 0.06],
    [0.78, 0.3],
    [0.8, 1.25],
    [0.77, 1.29],
    [0.73, 1.25],
    [0.71, 0.9],
  ].map(([radius, height]) => new Vector2(radius, height));
  // Half a ring, turned to bulge towards +x. Its open ends sit at x = 0.76, inside the thickness
  // of the wall.
  const handle = new TorusGeometry(0.34, 0.085, 12, 28, Math.PI).rotateZ(-Math.PI / 2);
  const coffee = new Mesh(
    new CircleGeometry(0.73, 40).rotateX(-Math.PI / 2),
    plain('#2a130a', 0.2),
  );
  coffee.position.y = 1.04;
  const all = new Group().add(
    solid(new LatheGeometry(wall, 48), glaze),
    solid(handle.translate(0.76, 0.68, 0), glaze),
    coffee,
  );
  all.position.set(6.7, 0, 2.1);
  all.rotation.y = -0.25;
  return all;
}

function notebook(): Object3D {
  const cover = plain('#c2503c', 0.7);
  const book = new Group().add(
    solid(box(2.3, 0.03, 3, 0, 0.245, 0), cover),
    solid(box(2.3, 0.03, 3, 0, 0.015, 0), cover),
    solid(box(0.04, 0.25, 3, -1.14, 0.13, 0), cover),
    solid(box(2.2, 0.2, 2.9, 0, 0.13, 0), plain('#e6dcc4', 0.9)),
    solid(box(1, 0.008, 0.62, 0.12, 0.263, -0.78), plain('#d8d3c2', 0.85)),
  );
  const pencil = new Group().add(
    solid(new CylinderGeometry(0.06, 0.06, 1.9, 6), plain('#d8a32e', 0.5)),
    solid(new CylinderGeometry(0.062, 0.062, 0.14, 12).translate(0, -1, 0), plain('#9aa0a0', 0.3)),
    solid(new CylinderGeometry(0.06, 0.06, 0.14, 12).translate(0, -1.13, 0), plain('#c97a70', 0.8)),
    solid(new CylinderGeometry(0.012, 0.06, 0.2, 6).translate(0, 1.05, 0), plain('#e3c69a', 0.8)),
    solid(new CylinderGeometry(0.001, 0.014, 0.05, 6).translate(0, 1.17, 0), plain('#221c1a', 0.5)),
  );
  // Both turns are about the pencil's own axes, so the order matters: the second lays it flat, and
  // the first sets its direction on the cover. Swapped, the first angle would only roll the pencil
  // around its length.
  pencil.rotateY(0.72);
  pencil.rotateX(-Math.PI / 2);
  // The cover ends at 0.26 and the scaled pencil has a radius of about 0.08, so its axis lies at
  // 0.34.
  pencil.position.set(0.1, 0.34, 0.05);
  pencil.scale.setScalar(1.35);
  book.add(pencil);
  book.position.set(-7.5, 0, -0.9);
  book.rotation.y = 0.2;
  return book;
}
