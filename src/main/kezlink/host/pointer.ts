import { KEZLINK_HOST_CHANNELS as channels } from '#shared/ipc/roomHost';
import { gazeSample, isOverDock, type Point } from './geometry';
import type { RoomPage } from './page';
import type { Presses } from './presses';

const POLL_MS = 150;
const HOVER_AGAIN_MS = 1000;
const GAZE_AGAIN_MS = 700;
const GAZE_STEP = 0.004;

interface Surroundings {
  page: RoomPage;
  presses: Presses;
  /** Where the pointer is in the page; null while that has no place on the desktop. */
  cursor: () => Point | null;
  display: () => { w: number; h: number };
}

/** Wakes the dock when the pointer comes near, and lets her follow it with her eyes. */
export class PointerWatch {
  private hover = { on: false, at: 0 };
  private gaze = { x: Number.NaN, y: Number.NaN, at: 0 };
  private lastPoll = 0;
  private longestGap = 0;
  private samples = 0;

  private timer: NodeJS.Timeout | undefined;
  private isSheSeen = false;

  constructor(private readonly around: Surroundings) {}

  /** To be told what can be seen: the rest of the time nobody misses a dock that wakes, nor her eyes. */
  watch({ dock, her }: { dock: boolean; her: boolean }): void {
    clearInterval(this.timer);
    this.timer = dock ? setInterval(() => this.poll(), POLL_MS) : undefined;
    this.isSheSeen = her;
    this.lastPoll = 0;
    if (!dock && this.hover.on) this.sendHover(false);
  }

  private sendHover(on: boolean): void {
    this.hover = { on, at: performance.now() };
    this.around.page.send(channels.hover, on);
  }

  get isOverDock(): boolean {
    return this.hover.on;
  }

  private poll(): void {
    const now = performance.now();
    if (this.lastPoll) this.longestGap = Math.max(this.longestGap, now - this.lastPoll);
    this.lastPoll = now;
    const { page, presses, cursor: find, display } = this.around;
    if (!page.isReady) return;
    const cursor = find();
    const on = isOverDock(cursor, presses.dock);
    if (on !== this.hover.on || now - this.hover.at >= HOVER_AGAIN_MS) this.sendHover(on);
    const sample = this.isSheSeen && cursor && gazeSample(cursor, presses.her, display());
    if (!sample) return;
    const { x, y, at } = this.gaze;
    const isStill = Math.abs(sample.x - x) <= GAZE_STEP && Math.abs(sample.y - y) <= GAZE_STEP;
    if (isStill && now - at < GAZE_AGAIN_MS) return;
    this.gaze = { ...sample, at: now };
    this.samples++;
    page.send(channels.cursor, sample);
  }

  /** How the watch went since it was last asked. */
  takeFigures(): { cursorSamples: number; maxPollGapMs: number } {
    const figures = { cursorSamples: this.samples, maxPollGapMs: Math.round(this.longestGap) };
    this.samples = this.longestGap = 0;
    return figures;
  }
}
