import { CANVAS_H, CANVAS_W, type DrawStroke, type Point } from '#shared/draw/state';

// The page has black ink on white paper. Lengths are in units of the canvas.

export const LINE_WIDTH = 4;
export const ERASER_RADIUS = 12;
const SNAPSHOT_WIDTH = 640;

interface Paintable {
  points: readonly Point[];
}

function trace(path: Path2D, points: readonly Point[]): void {
  const [first, ...rest] = points;
  if (!first) return;
  path.moveTo(first.x, first.y);
  // Draw a dot as a very short line with round ends.
  if (rest.length === 0) path.lineTo(first.x + 0.01, first.y);
  for (const { x, y } of rest) path.lineTo(x, y);
}

/** Returns the first part of a stroke. `upto` counts points and may be a fraction. */
export function partialPoints(points: readonly Point[], upto: number): readonly Point[] {
  const k = Math.floor(upto);
  if (k >= points.length - 1) return points;
  const [from, to] = [points[k], points[k + 1]];
  if (k < 1 || !from || !to) return points.slice(0, 1);
  const part = upto - k;
  const between = { x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part };
  return [...points.slice(0, k + 1), ...(part > 0 ? [between] : [])];
}

interface PaintOptions {
  scale: number;
  x?: number;
  y?: number;
  /** In units of the canvas. */
  lineWidth?: number;
}

export function paintStrokes(
  context: CanvasRenderingContext2D,
  strokes: readonly Paintable[],
  { scale, x = 0, y = 0, lineWidth = LINE_WIDTH }: PaintOptions,
): void {
  const path = new Path2D();
  for (const { points } of strokes) trace(path, points);
  context.save();
  context.setTransform(scale, 0, 0, scale, x, y);
  context.lineWidth = lineWidth;
  context.lineCap = 'round';
  context.lineJoin = 'round';
  context.strokeStyle = '#000';
  context.stroke(path);
  context.restore();
}

/** Returns the page as a picture for the companion's model; empty if the canvas isn't available. */
export function strokesToPng(strokes: readonly Paintable[]): string {
  const canvas = document.createElement('canvas');
  const scale = SNAPSHOT_WIDTH / CANVAS_W;
  canvas.width = SNAPSHOT_WIDTH;
  canvas.height = Math.round(CANVAS_H * scale);
  const context = canvas.getContext('2d');
  if (!context) return '';
  context.fillStyle = '#fff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  paintStrokes(context, strokes, { scale });
  return canvas.toDataURL('image/png');
}

function distanceToSegment(p: Point, a: Point, b: Point): number {
  const length = (b.x - a.x) ** 2 + (b.y - a.y) ** 2;
  const along = ((p.x - a.x) * (b.x - a.x) + (p.y - a.y) * (b.y - a.y)) / (length || 1);
  const t = Math.min(1, Math.max(0, along));
  return Math.hypot(p.x - a.x - t * (b.x - a.x), p.y - a.y - t * (b.y - a.y));
}

/** Returns the topmost stroke below the eraser. */
export function hitTestStroke(
  strokes: readonly DrawStroke[],
  at: Point,
  radius = ERASER_RADIUS,
): DrawStroke | undefined {
  return strokes.findLast(({ points }) =>
    points.some((point, i) => distanceToSegment(at, points[i - 1] ?? point, point) <= radius),
  );
}
