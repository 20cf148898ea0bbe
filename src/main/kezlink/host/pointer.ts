import { KEZLINK_HOST_CHANNELS as channels } from '#shared/ipc/roomHost';
import { gazeSample, isOverDock, type Point } from './geometry';
import type { RoomPage } from './page';
import type { Presses } from './presses';

const POLL_MS = 150;
const HOVER_AGAIN_MS = 1000;
const GAZE_AGAIN_MS = 700;
const GAZE_STEP = 0.004;

interface Deps {
  page: RoomPage;
  presses: Presses;
  /** Returns the pointer's position in the page, or `null` while the page isn't on the desktop. */
  cursor: () => Point | null;
  display: () => { w: number; h: number };
}

/** Wakes the dock when the pointer comes near, and lets the companion's eyes follow it. */
export class PointerWatch {
  private hover = { on: false, at: 0 };
  private gaze = { x: Number.NaN, y: Number.NaN, at: 0 };
  private lastPoll = 0;
  private longestGap = 0;
  private samples = 0;

  private timer: NodeJS.Timeout | undefined;
  private isCompanionVisible = false;

  constructor(private readonly deps: Deps) {}

  /** Sets what is visible. Nothing else needs to react to the pointer. */
  watch({ dock, her }: { dock: boolean; her: boolean }): void {
    clearInterval(this.timer);
    this.timer = dock ? setInterval(() => this.poll(), POLL_MS) : undefined;
    this.isCompanionVisible = her;
    this.lastPoll = 0;
    if (!dock && this.hover.on) this.sendHover(false);
  }

  private sendHover(on: boolean): void {
    this.hover = { on, at: performance.now() };
    this.deps.page.send(channels.hover, on);
  }

  get isOverDock(): boolean {
    return this.hover.on;
  }

  private poll(): void {
    const now = performance.now();
    if (this.lastPoll) this.longestGap = Math.max(this.longestGap, now - this.lastPoll);
    this.lastPoll = now;
    const { page, presses, cursor: getCursor, display } = this.deps;
    if (!page.isReady) return;
    const cursor = getCursor();
    const on = isOverDock(cursor, presses.dock);
    if (on !== this.hover.on || now - this.hover.at >= HOVER_AGAIN_MS) this.sendHover(on);
    const sample = this.isCompanionVisible && cursor && gazeSample(cursor, presses.her, display());
    if (!sample) return;
    const { x, y, at } = this.gaze;
    const isStill = Math.abs(sample.x - x) <= GAZE_STEP && Math.abs(sample.y - y) <= GAZE_STEP;
    if (isStill && now - at < GAZE_AGAIN_MS) return;
    this.gaze = { ...sample, at: now };
    this.samples++;
    page.send(channels.cursor, sample);
  }

  /** Returns measurements since the last call. */
  takeFigures(): { cursorSamples: number; maxPollGapMs: number } {
    const figures = { cursorSamples: this.samples, maxPollGapMs: Math.round(this.longestGap) };
    this.samples = this.longestGap = 0;
    return figures;
  }
}
