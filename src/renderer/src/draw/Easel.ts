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
 * What is on the page. Finished strokes are a picture of their own, so that a moving pen costs the same
 * however much was drawn before.
 */
export class Easel {
  /** On the page, and finished. */
  private strokes: readonly DrawStroke[] = [];
  private painted: readonly DrawStroke[] | null = null;
  /** Under the user's pen. */
  private live: readonly Point[] | null = null;
  /** Hers, as they come; each waits for the one before. */
  private queue: Queued[] = [];
  private replayed: { stroke: DrawStroke; startsAt: number; lasts: number } | null = null;
  private frame = 0;

  constructor(
    private readonly paper: HTMLCanvasElement,
    private readonly motion: HTMLCanvasElement,
    /** A stroke of hers has been drawn. */
    private readonly drawn: (stroke: DrawStroke) => void,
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

  /** Shows what the pen is drawing; null once it lifts. */
  follow(points: Point[] | null): void {
    this.live = points;
    this.request();
  }

  replay(stroke: DrawAiStroke): void {
    this.queue.push(stroke);
    this.request();
  }

  /** Calls back once all is drawn that came before. */
  afterDrawing(barrier: () => void): void {
    // Nothing moves in a window that nobody sees.
    if (document.hidden || (this.queue.length === 0 && !this.replayed)) barrier();
    else this.queue.push({ barrier });
  }

  /** Forgets what is still to be drawn. */
  clear(): void {
    const left = this.queue;
    this.queue = [];
    this.replayed = null;
    this.live = null;
    for (const item of left) if ('barrier' in item) item.barrier();
    this.request();
  }

  snapshot(): string {
    const live = this.live ? [{ points: this.live }] : [];
    return strokesToPng([...this.strokes, ...live]);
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
      this.drawn(replayed.stroke);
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
    const moving = this.live ?? this.inMotion(now);
    if (moving) paintStrokes(context, [{ points: moving }], { scale });
  }

  /** Adds what is new, and begins anew only where something has gone. */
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
    const way = Math.max(1, stroke.points.length - 1);
    return partialPoints(stroke.points, ((now - startsAt) / lasts) * way);
  }
}

export const RATIO = CANVAS_W / CANVAS_H;
