import {
  ACESFilmicToneMapping,
  Color,
  DirectionalLight,
  Fog,
  type Group,
  HemisphereLight,
  type Material,
  Mesh,
  type MeshStandardMaterial,
  PCFShadowMap,
  PerspectiveCamera,
  Plane,
  PMREMGenerator,
  Raycaster,
  Scene,
  Vector2,
  Vector3,
  WebGLRenderer,
} from 'three';
import { RoomEnvironment } from 'three/addons/environments/RoomEnvironment.js';
import type { Colour } from '#shared/chess/state';
import { clamp } from '#shared/numbers';
import { type Arrow, type BoardView, type Marks, NO_MARKS } from '../board/BoardView';
import { colourOf, type PieceCode, type Placed, placeOf, squareAt } from '../board/squares';
import { Labels } from './labels';
import { SquareMarks } from './marks';
import { PieceSet } from './pieces';
import { BOARD_TOP, buildBoard, buildTable, buildThings, SLAB_HALF } from './table';

/** The height of a dragged piece above the squares. */
const LIFT = 0.55;
/** How slowly a dragged piece follows the pointer. */
const DRAG_TAU_MS = 50;
const FOV = 40;
const ELEVATION = (52 * Math.PI) / 180;
const GROUND = '#1A120C';
/** The camera's target, slightly nearer than the middle of the board. */
const CENTRE = new Vector3(0, 0.3, 0.8);

interface PieceModel {
  code: PieceCode;
  group: Group;
}

/** A piece that is sliding to a square. */
interface Slide {
  group: Group;
  from: Vector3;
  to: Vector3;
  begin: number;
  ms: number;
}

interface Held {
  square: string;
  group: Group;
  /** The distance from the pointer to the middle of the piece. */
  offset: Vector3;
  target: Vector3 | null;
}

/** A wooden board on a table in 3D. It is only drawn when something changes. */
export class ChessScene implements BoardView {
  readonly camera = new PerspectiveCamera(FOV, 1, 0.1, 120);
  private readonly renderer: WebGLRenderer;
  readonly scene = new Scene();
  private readonly set = new PieceSet();
  private readonly labels = new Labels();
  private readonly marks = new SquareMarks((square) => this.pointOf(square));
  private readonly raycaster = new Raycaster();
  private readonly resizing = new ResizeObserver(() => this.resize());
  private readonly isStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
  private readonly pieces = new Map<string, PieceModel>();
  private near: Colour = 'w';
  private shown: { marks: Marks; arrows: readonly Arrow[]; circles: readonly string[] } = {
    marks: NO_MARKS,
    arrows: [],
    circles: [],
  };
  private slides: Slide[] = [];
  private held: Held | null = null;
  private lastFrame = 0;
  private frame = 0;

  /** Throws if 3D isn't available. `onLost` is called if the graphics context is lost later. */
  constructor(
    private readonly place: HTMLElement,
    private readonly onLost: () => void = () => {},
  ) {
    this.renderer = new WebGLRenderer({ antialias: true });
    const { renderer, scene } = this;
    renderer.setPixelRatio(Math.min(devicePixelRatio, 2));
    renderer.toneMapping = ACESFilmicToneMapping;
    renderer.toneMappingExposure = 1.05;
    renderer.shadowMap.enabled = true;
    renderer.shadowMap.type = PCFShadowMap;
    renderer.shadowMap.autoUpdate = false;
    renderer.domElement.addEventListener('webglcontextlost', this.onLost);

    scene.background = new Color(GROUND);
    const light = new PMREMGenerator(renderer);
    const room = new RoomEnvironment();
    scene.environment = light.fromScene(room, 0.04).texture;
    scene.environmentIntensity = 0.13;
    room.dispose();
    light.dispose();
    scene.add(...lights(), buildTable(), buildBoard(), buildThings());
    scene.add(this.labels.mesh, this.marks.group);
    this.labels.draw(this.near);

    place.append(renderer.domElement);
    // The observer reports the size at once, which draws the first picture.
    this.resizing.observe(place);
  }

  setNear(colour: Colour): void {
    if (colour === this.near) return;
    this.near = colour;
    this.labels.draw(colour);
    this.slides = [];
    for (const [square, { group, code }] of this.pieces) this.seat(group, code, square);
    this.setMarks(this.shown.marks);
    this.setDrawn(this.shown.arrows, this.shown.circles);
    this.draw();
  }

  setPieces(placed: readonly Placed[]): void {
    const added = placed.filter(({ square, code }) => this.pieces.get(square)?.code !== code);
    const unchangedSquares = new Set(
      placed.filter((it) => !added.includes(it)).map((it) => it.square),
    );
    const reusable: PieceModel[] = [];
    for (const [square, piece] of this.pieces) {
      if (unchangedSquares.has(square)) continue;
      this.pieces.delete(square);
      reusable.push(piece);
    }
    for (const { square, code } of added) {
      const piece = this.takeNearest(reusable, code, square);
      if (piece) {
        this.face(piece.group, code);
        this.slide(piece.group, this.pointOf(square));
      }
      const group = piece?.group ?? this.set.build(code);
      if (!piece) {
        this.seat(group, code, square);
        this.scene.add(group);
      }
      this.pieces.set(square, { code, group });
    }
    for (const { group } of reusable) {
      this.stop(group);
      if (this.held?.group === group) this.held = null;
      this.scene.remove(group);
    }
    if (this.held && !added.length && !reusable.length) return;
    this.draw();
  }

  setMarks(marks: Marks): void {
    this.shown = { ...this.shown, marks };
    this.marks.setMarks(marks);
    this.invalidate();
  }

  setDrawn(arrows: readonly Arrow[], circles: readonly string[]): void {
    this.shown = { ...this.shown, arrows, circles };
    this.marks.setDrawn(arrows, circles);
    this.invalidate();
  }

  squareAtPointer(x: number, y: number): string | null {
    if (!this.aim(x, y)) return null;
    const pickable = [...this.pieces].filter(([, { group }]) => group !== this.held?.group);
    const hit = this.raycaster.intersectObjects(pickable.map(([, { group }]) => group))[0];
    if (hit) return pickable.find(([, { group }]) => group === hit.object.parent)?.[0] ?? null;
    const point = this.meet(BOARD_TOP);
    return point && this.squareUnder(point);
  }

  lift(square: string, x: number, y: number): void {
    const piece = this.pieces.get(square);
    if (!piece) return;
    this.stop(piece.group);
    const hand = this.aim(x, y) && this.meet(BOARD_TOP + LIFT);
    const offset = hand ? this.pointOf(square).sub(hand).setY(0) : new Vector3();
    this.held = { square, group: piece.group, offset, target: null };
  }

  drag(x: number, y: number): void {
    const { held } = this;
    // Intersect at the height of the floating piece, so that it stays right under the pointer.
    const hand = held && this.aim(x, y) && this.meet(BOARD_TOP + LIFT);
    if (!hand) return;
    const target = hand.add(held.offset);
    target.x = clamp(target.x, -SLAB_HALF, SLAB_HALF);
    target.z = clamp(target.z, -SLAB_HALF, SLAB_HALF);
    if (this.isStill || !held.target) held.group.position.copy(target);
    held.target = target;
    this.draw();
  }

  draggedSquare(): string | null {
    return this.held && this.squareUnder(this.held.target ?? this.held.group.position);
  }

  release(goesHome: boolean): void {
    const { held } = this;
    this.held = null;
    if (held && goesHome) this.slide(held.group, this.pointOf(held.square));
    this.draw();
  }

  dispose(): void {
    cancelAnimationFrame(this.frame);
    this.resizing.disconnect();
    this.renderer.domElement.removeEventListener('webglcontextlost', this.onLost);
    this.renderer.domElement.remove();
    this.scene.environment?.dispose();
    this.scene.traverse((object) => {
      if (!(object instanceof Mesh)) return;
      object.geometry.dispose();
      const material: Material = object.material;
      if ('map' in material) (material as MeshStandardMaterial).map?.dispose();
      material.dispose();
    });
    this.marks.dispose();
    this.set.dispose();
    this.renderer.dispose();
    this.renderer.forceContextLoss();
  }

  private pointOf(square: string): Vector3 {
    const { column, row } = placeOf(square, this.near);
    return new Vector3(column - 3.5, BOARD_TOP, row - 3.5);
  }

  private squareUnder({ x, z }: Vector3): string | null {
    return squareAt(Math.floor(x + 4), Math.floor(z + 4), this.near);
  }

  private seat(group: Group, code: PieceCode, square: string): void {
    this.face(group, code);
    group.position.copy(this.pointOf(square));
  }

  /** Turns a piece towards the opponent. */
  private face(group: Group, code: PieceCode): void {
    group.rotation.y = colourOf(code) === this.near ? Math.PI : 0;
  }

  private takeNearest(free: PieceModel[], code: PieceCode, square: string): PieceModel | undefined {
    const point = this.pointOf(square);
    const distance = ({ group }: PieceModel) => group.position.distanceToSquared(point);
    const [nearest] = free
      .filter((piece) => piece.code === code)
      .sort((one, two) => distance(one) - distance(two));
    if (nearest) free.splice(free.indexOf(nearest), 1);
    return nearest;
  }

  private slide(group: Group, to: Vector3): void {
    this.stop(group);
    const from = group.position.clone();
    const distance = from.distanceTo(to);
    if (this.isStill || distance < 0.001) group.position.copy(to);
    else {
      const ms = clamp(150 + 45 * distance, 170, 300);
      this.slides.push({ group, from, to, begin: performance.now(), ms });
    }
  }

  private stop(group: Group): void {
    this.slides = this.slides.filter((slide) => slide.group !== group);
  }

  /** Aims the ray at a point of the window. Returns false while the board is hidden. */
  private aim(x: number, y: number): boolean {
    const { left, top, width, height } = this.renderer.domElement.getBoundingClientRect();
    if (!width || !height) return false;
    const pointer = new Vector2(((x - left) / width) * 2 - 1, 1 - ((y - top) / height) * 2);
    this.raycaster.setFromCamera(pointer, this.camera);
    return true;
  }

  private meet(height: number): Vector3 | null {
    return this.raycaster.ray.intersectPlane(
      new Plane(new Vector3(0, 1, 0), -height),
      new Vector3(),
    );
  }

  private resize(): void {
    const width = Math.max(1, this.place.clientWidth);
    const height = Math.max(1, this.place.clientHeight);
    // The score sheet covers the right side, so keep the board clear of it.
    const covered = Number.parseFloat(getComputedStyle(this.place).paddingRight) || 0;
    const { camera } = this;
    camera.aspect = width / height;
    const distance = Math.max(14, 2.6 + (16.6 * height) / Math.max(1, width - covered));
    camera.position
      .set(0, Math.sin(ELEVATION) * distance, Math.cos(ELEVATION) * distance)
      .add(CENTRE);
    camera.lookAt(CENTRE);
    camera.clearViewOffset();
    camera.updateMatrixWorld();
    const edge = new Vector3(SLAB_HALF, 0, SLAB_HALF).project(camera).x * (width / 2);
    const aside = Math.max(0, edge + covered - width / 2);
    camera.setViewOffset(width, height, aside, 0, width, height);
    this.scene.fog = new Fog(GROUND, distance + 6, distance + 34);
    this.renderer.setSize(width, height);
    // Resizing clears the canvas. Draw now instead of in the next frame, to avoid flickering.
    this.render(performance.now());
  }

  /** Draws the scene after a change, with new shadows. */
  draw(): void {
    this.renderer.shadowMap.needsUpdate = true;
    this.invalidate();
  }

  private invalidate(): void {
    this.frame ||= requestAnimationFrame((now) => this.render(now));
  }

  private render(now: number): void {
    cancelAnimationFrame(this.frame);
    this.frame = 0;
    const isMoving = this.advance(now);
    this.lastFrame = now;
    this.renderer.render(this.scene, this.camera);
    if (isMoving) this.draw();
  }

  /** Advances all movements. Returns whether any continue. */
  private advance(now: number): boolean {
    this.slides = this.slides.filter(({ group, from, to, begin, ms }) => {
      const part = clamp((now - begin) / ms, 0, 1);
      group.position.lerpVectors(from, to, part * part * (3 - 2 * part));
      return part < 1;
    });
    const { target = null, group } = this.held ?? {};
    if (!target || !group) return this.slides.length > 0;
    const passed = clamp(now - this.lastFrame, 0, 64);
    group.position.lerp(target, 1 - Math.exp(-passed / DRAG_TAU_MS));
    const isThere = group.position.distanceToSquared(target) <= 1e-6;
    if (isThere) group.position.copy(target);
    return !isThere || this.slides.length > 0;
  }
}

function lights() {
  const key = new DirectionalLight('#FFF1DD', 2.1);
  key.position.set(5, 11, 6);
  key.castShadow = true;
  key.shadow.mapSize.set(2048, 2048);
  key.shadow.bias = -0.0004;
  Object.assign(key.shadow.camera, { left: -7, right: 7, top: 7, bottom: -7, near: 2, far: 30 });
  const fill = new DirectionalLight('#CDD8FF', 0.2);
  fill.position.set(-6, 7, -4);
  return [new HemisphereLight('#FFF4E0', '#3A281C', 0.3), key, fill];
}
