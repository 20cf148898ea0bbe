/*
 * Lays translucent flat shapes over the squares, in two independent groups: one for the state of
 * the game and the pointer, one for the user's circles and arrows. Each setter empties its own
 * group and builds it again, so callers pass the full set each time. Shapes and materials are
 * created once per instance and shared by the meshes, except for arrows, whose geometry depends on
 * their length and is freed when they are replaced.
 */
import {
  type BufferGeometry,
  CircleGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  RingGeometry,
  Shape,
  ShapeGeometry,
} from 'three';
import type { Arrow, Marks } from '../board/BoardView';
import { isDark } from '../board/squares';
import { BOARD_TOP } from './table';

interface Point {
  x: number;
  z: number;
}

/**
 * Turns a shape from the XY plane to face up. It changes the geometry in place, so it must run
 * just once for each shape.
 */
const flat = (shape: BufferGeometry) => shape.rotateX(-Math.PI / 2);
const tint = (color: string, opacity: number) =>
  new MeshBasicMaterial({ color, opacity, transparent: true, depthWrite: false });

/** Flat marks on the squares. Each kind is slightly higher than the one before. */
export class SquareMarks {
  readonly group = new Group();
  private readonly marks = new Group();
  private readonly drawn = new Group();
  /**
   * A ring with four segments is a square outline. Starting at 45 degrees puts the corners of the
   * frame on the diagonals, and a radius of 0.7 gives a half side of about 0.495, just inside the
   * square.
   */
  private readonly shapes = {
    tile: flat(new PlaneGeometry(1, 1)),
    disc: flat(new CircleGeometry(0.46, 40)),
    dot: flat(new CircleGeometry(0.15, 28)),
    capture: flat(new RingGeometry(0.37, 0.46, 44)),
    hover: flat(new RingGeometry(0.4, 0.47, 44)),
    circle: flat(new RingGeometry(0.39, 0.47, 44)),
    frame: flat(new RingGeometry(0.62, 0.7, 4, 1, Math.PI / 4)),
  };
  private readonly tints = {
    selected: tint('#F2C14E', 0.45),
    lastMove: tint('#E8C46A', 0.3),
    check: tint('#D8433A', 0.45),
    hover: tint('#FFF6E0', 0.4),
    cursor: tint('#FFF6E0', 0.95),
    target: tint('#243528', 0.42),
    targetOnDark: tint('#FFF6E0', 0.34),
    drawn: tint('#7FB0FF', 0.55),
  };

  constructor(private readonly pointOf: (square: string) => Point) {
    this.group.add(this.marks, this.drawn);
  }

  setMarks({ lastMove, selected, check, targets, hover, cursor }: Marks): void {
    const { shapes, tints } = this;
    // Nothing is disposed here, because these meshes use only the shared shapes and tints.
    this.marks.clear();
    const addMark = (
      square: string | null,
      ...how: [BufferGeometry, MeshBasicMaterial, number]
    ) => {
      if (square) this.placeMark(this.marks, square, ...how);
    };
    for (const end of lastMove ? [lastMove.from, lastMove.to] : []) {
      addMark(end, shapes.tile, tints.lastMove, 0.004);
    }
    addMark(selected, shapes.tile, tints.selected, 0.006);
    addMark(check, shapes.disc, tints.check, 0.008);
    for (const { to, capture } of targets) {
      const tone = isDark(to) ? tints.targetOnDark : tints.target;
      addMark(to, capture ? shapes.capture : shapes.dot, tone, 0.01);
    }
    addMark(hover, shapes.hover, tints.hover, 0.012);
    addMark(cursor, shapes.frame, tints.cursor, 0.013);
  }

  setDrawn(arrows: readonly Arrow[], circles: readonly string[]): void {
    this.clearDrawn();
    for (const square of circles) {
      this.placeMark(this.drawn, square, this.shapes.circle, this.tints.drawn, 0.014);
    }
    for (const { from, to } of arrows) {
      // An arrow of length 0 has no direction, and its tip would lie behind its neck.
      if (from === to) continue;
      const [start, end] = [this.pointOf(from), this.pointOf(to)];
      const length = Math.hypot(end.x - start.x, end.z - start.z);
      const arrow = this.placeMark(this.drawn, from, arrowShape(length), this.tints.drawn, 0.016);
      // A turn about Y takes +x towards -z, so the z difference is start minus end. For an arrow
      // straight towards -z, this gives atan2(1, 0), a quarter turn.
      arrow.rotation.y = Math.atan2(start.z - end.z, end.x - start.x);
    }
  }

  private placeMark(
    into: Group,
    square: string,
    shape: BufferGeometry,
    material: MeshBasicMaterial,
    above: number,
  ): Mesh {
    const mark = new Mesh(shape, material);
    const { x, z } = this.pointOf(square);
    mark.position.set(x, BOARD_TOP + above, z);
    // Sort transparent marks by height: the default order by distance would mix them up.
    mark.renderOrder = above;
    into.add(mark);
    return mark;
  }

  private clearDrawn(): void {
    // Circles borrow a shared shape that must survive, while each arrow owns its geometry. The
    // meshes are the only record of those geometries, so they are disposed before the group is
    // cleared.
    const shared = Object.values<BufferGeometry>(this.shapes);
    for (const { geometry } of this.drawn.children as Mesh[]) {
      if (!shared.includes(geometry)) geometry.dispose();
    }
    this.drawn.clear();
  }

  dispose(): void {
    this.clearDrawn();
    for (const shape of Object.values(this.shapes)) shape.dispose();
    for (const material of Object.values(this.tints)) material.dispose();
  }
}

/** Returns the shape of an arrow to the right, from near one square's centre to another's. */
function arrowShape(length: number): BufferGeometry {
  // The head takes the last 0.42 units: an arrow of length 2 has its neck at 1.58. Below a length
  // of 0.77, the minimum of 0.35 keeps the neck in front of the tail at 0.3.
  const neck = Math.max(0.35, length - 0.42);
  const outline = new Shape()
    .moveTo(0.3, 0.1)
    .lineTo(neck, 0.1)
    .lineTo(neck, 0.24)
    .lineTo(length, 0)
    .lineTo(neck, -0.24)
    .lineTo(neck, -0.1)
    .lineTo(0.3, -0.1)
    .closePath();
  return flat(new ShapeGeometry(outline));
}
