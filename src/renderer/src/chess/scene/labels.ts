/*
 * Paints the board's letters and numbers on an offscreen canvas and shows it as a transparent
 * plane just above the frame. The constructor only sets up the texture and mesh, so the plane
 * stays blank until draw is called, and draw must run again when the near side changes.
 */
import { CanvasTexture, Mesh, MeshBasicMaterial, PlaneGeometry, SRGBColorSpace } from 'three';
import type { Colour } from '#shared/chess/state';
import { squareAt } from '../board/squares';
import { FRAME_TOP, SLAB_HALF } from './table';

const SIZE = 1024;
/**
 * Maps -4.6 to 4.6 board units onto 0 to 1024 pixels, so the centre, 0, gives 512.
 */
const toPixels = (units: number) => ((units + SLAB_HALF) / (2 * SLAB_HALF)) * SIZE;

/** The letters and numbers on the frame. */
export class Labels {
  private readonly canvas = new OffscreenCanvas(SIZE, SIZE);
  private readonly texture = new CanvasTexture(this.canvas);
  readonly mesh: Mesh<PlaneGeometry, MeshBasicMaterial>;

  constructor() {
    this.texture.colorSpace = SRGBColorSpace;
    this.texture.anisotropy = 8;
    this.mesh = new Mesh(
      new PlaneGeometry(2 * SLAB_HALF, 2 * SLAB_HALF).rotateX(-Math.PI / 2),
      new MeshBasicMaterial({ map: this.texture, transparent: true, depthWrite: false }),
    );
    this.mesh.name = 'labels';
    this.mesh.position.y = FRAME_TOP + 0.002;
  }

  draw(near: Colour): void {
    const context = this.canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
    // The ink is translucent, so earlier text would show through without this.
    context.clearRect(0, 0, SIZE, SIZE);
    context.fillStyle = 'rgba(238, 224, 192, 0.78)';
    context.font = `600 ${Math.round(SIZE * 0.032)}px monospace`;
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    for (let i = 0; i < 8; i++) {
      // The plane is turned so that canvas down is +z, which puts the letters on the frame's +z
      // strip.
      context.fillText(squareAt(i, 7, near)?.charAt(0) ?? '', toPixels(i - 3.5), toPixels(4.3));
      context.fillText(squareAt(0, i, near)?.charAt(1) ?? '', toPixels(-4.3), toPixels(i - 3.5));
    }
    this.texture.needsUpdate = true;
  }
}
