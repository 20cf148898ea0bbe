import {
  CANVAS_H,
  CANVAS_W,
  type DrawAiStroke,
  type DrawStroke,
  type Point,
} from '#shared/draw/state';
import { paintStrokes, partialPoints, strokesToPng } from './paper';

type Queued = DrawAiStroke | { barrier: () => void };

/**
 * Draws the strokes on two canvases. Finished strokes have one of their own, so that a moving pen
 * doesn't redraw them.
 */
export class Easel {
  /** The finished strokes. */
  private strokes: readonly DrawStroke[] = [];
  private painted: readonly DrawStroke[] | null = null;
  /** The stroke that the user is drawing. */
  private userPoints: readonly Point[] | null = null;
  /** The companion's strokes, drawn one after the other. */
  private queue: Queued[] = [];
  private replayed: { stroke: DrawStroke; startsAt: number; lasts: number } | null = null;
  private frame = 0;

  constructor(
    private readonly paper: HTMLCanvasElement,
    private readonly motion: HTMLCanvasElement,
    /** Called when a stroke of the companion is drawn. */
    private readonly onDrawn: (stroke: DrawStroke) => void,
  ) {}

  show(strokes: readonly DrawStroke[]): void {
    if (this.strokes === strokes) return;
    this.strokes = strokes;
    this.request();
  }

  resize(width: number, height: number): void {
    for (const canvas of [this.paper, this.motion]) {
      if (canvas.width === width && canvas.height === height) continue;
      Object.assign(canvas, { width, height });
      this.painted = null;
    }
    this.request();
  }

  /** Shows the stroke that the user is drawing; `null` once the pen is lifted. */
  follow(points: Point[] | null): void {
    this.userPoints = points;
    this.request();
  }

  replay(stroke: DrawAiStroke): void {
    this.queue.push(stroke);
    this.request();
  }

  /** Calls back once all queued strokes are drawn. */
  afterDrawing(barrier: () => void): void {
    // A hidden window has no animation frames, so don't wait.
    if (document.hidden || (this.queue.length === 0 && !this.replayed)) barrier();
    else this.queue.push({ barrier });
  }

  /** Drops all queued strokes. */
  clear(): void {
    const pending = this.queue;
    this.queue = [];
    this.replayed = null;
    this.userPoints = null;
    for (const item of pending) if ('barrier' in item) item.barrier();
    this.request();
  }

  snapshot(): string {
    const userPoints = this.userPoints ? [{ points: this.userPoints }] : [];
    return strokesToPng([...this.strokes, ...userPoints]);
  }

  close(): void {
    cancelAnimationFrame(this.frame);
    this.clear();
    cancelAnimationFrame(this.frame);
  }

  private request(): void {
    this.frame ||= requestAnimationFrame((now) => {
      this.frame = 0;
      this.advance(now);
      this.paint(now);
      if (this.replayed || this.queue.length > 0) this.request();
    });
  }

  private advance(now: number): void {
    const { replayed } = this;
    if (replayed && now >= replayed.startsAt + replayed.lasts) {
      this.replayed = null;
      this.strokes = [...this.strokes, replayed.stroke];
      this.onDrawn(replayed.stroke);
    }
    while (!this.replayed) {
      const next = this.queue.shift();
      if (!next) break;
      if ('barrier' in next) next.barrier();
      else {
        const { stroke, delayBeforeMs, durationMs } = next;
        this.replayed = { stroke, startsAt: now + delayBeforeMs, lasts: Math.max(1, durationMs) };
      }
    }
  }

  private paint(now: number): void {
    const scale = this.paper.width / CANVAS_W;
    if (this.painted !== this.strokes) this.paintPaper(scale);
    const context = this.motion.getContext('2d');
    if (!context) return;
    context.clearRect(0, 0, this.motion.width, this.motion.height);
    const moving = this.userPoints ?? this.inMotion(now);
    if (moving) paintStrokes(context, [{ points: moving }], { scale });
  }

  /** Draws new strokes. Only clears the page if one was removed. */
  private paintPaper(scale: number): void {
    const context = this.paper.getContext('2d');
    if (!context) return;
    const last = this.painted;
    const isLonger = last?.every((stroke, i) => this.strokes[i]?.id === stroke.id);
    if (!last || !isLonger) context.clearRect(0, 0, this.paper.width, this.paper.height);
    paintStrokes(context, isLonger ? this.strokes.slice(last?.length) : this.strokes, { scale });
    this.painted = this.strokes;
  }

  private inMotion(now: number): readonly Point[] | null {
    if (!this.replayed || now < this.replayed.startsAt) return null;
    const { stroke, startsAt, lasts } = this.replayed;
    const segments = Math.max(1, stroke.points.length - 1);
    return partialPoints(stroke.points, ((now - startsAt) / lasts) * segments);
  }
}

export const RATIO = CANVAS_W / CANVAS_H;
