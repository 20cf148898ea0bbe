import { CanvasTexture, RepeatWrapping, SRGBColorSpace } from 'three';
import { random } from '../../room/draw/random';

const SIZE = 1024;

export interface Wood {
  base: string;
  /** The colour of the wide bands along the grain. */
  band: string;
  fibre: string;
  /** The same seed gives the same texture. */
  seed: number;
  /** The number of boards side by side, separated by dark seams. */
  boards?: number;
  /** How visible the grain is. */
  grain?: number;
}

/** Returns a wood texture with horizontal grain that can be tiled without visible edges. */
export function woodTexture({ base, band, fibre, seed, boards = 1, grain = 1 }: Wood) {
  const canvas = new OffscreenCanvas(SIZE, SIZE);
  const context = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  const row = { seed };
  const between = (from: number, to: number) => from + (to - from) * random(row);
  context.fillStyle = base;
  context.fillRect(0, 0, SIZE, SIZE);

  /** Draws a line along the grain. It continues at the left edge if it leaves at the right. */
  const strand = (y: number, length: number, width: number) => {
    const [start, first, second] = [between(0, SIZE), between(0, 7), between(0, 7)];
    context.lineWidth = width;
    for (const shift of start + length > SIZE ? [0, -SIZE] : [0]) {
      context.beginPath();
      for (let x = 0; x <= length; x += 24) {
        const angle = ((start + x) / SIZE) * 2 * Math.PI;
        const sway = 4 * Math.sin(angle + first) + 1.5 * Math.sin(3 * angle + second);
        context.lineTo(start + x + shift, y + sway);
      }
      context.stroke();
    }
  };

  const height = SIZE / boards;
  context.lineCap = 'round';
  for (let top = 0; top < SIZE - 1; top += height) {
    context.save();
    context.beginPath();
    context.rect(0, top, SIZE, height);
    context.clip();
    // Give each board a slightly different colour.
    context.globalAlpha = boards > 1 ? between(0, 0.5) * grain : 0;
    context.fillStyle = band;
    context.fillRect(0, top, SIZE, height);
    context.strokeStyle = band;
    for (let i = 0; i < height / 2; i++) {
      context.globalAlpha = between(0.03, 0.12) * grain;
      strand(top + between(0, height), between(200, 900), between(4, 26));
    }
    context.strokeStyle = fibre;
    for (let i = 0; i < height * 2.4; i++) {
      context.globalAlpha = between(0.03, 0.3) * grain;
      strand(top + between(0, height), between(30, 260), between(0.5, 1.6));
    }
    context.restore();
    if (boards > 1) drawSeam(context, top);
  }
  const texture = new CanvasTexture(canvas);
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 8;
  return texture;
}

function drawSeam(context: OffscreenCanvasRenderingContext2D, y: number): void {
  context.fillStyle = '#120a05';
  for (const [reach, alpha] of [
    [9, 0.1],
    [5, 0.16],
    [1.6, 0.75],
  ] as const) {
    context.globalAlpha = alpha;
    // The first board's seam is half at the top and half at the bottom.
    for (const position of y === 0 ? [0, SIZE] : [y])
      context.fillRect(0, position - reach, SIZE, 2 * reach);
  }
}
