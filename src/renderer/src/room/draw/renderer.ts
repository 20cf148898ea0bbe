import { clamp } from '#shared/numbers';
import { type RoomOverlay, roomOverlay } from '#shared/rooms/drawing/overlay';
import { roomDrawPlan } from '#shared/rooms/drawing/plan';
import { detailKey, structureKey } from '#shared/rooms/drawing/sceneKeys';
import type { RoomManifest } from '#shared/rooms/manifest';
import type { RoomTime } from '#shared/rooms/names';
import type { RoomState } from '#shared/rooms/state';
import { ease, type RoomTimeMix } from '#shared/rooms/time';
import { type FrameLoop, frameLoop } from '../../avatar/frameLoop';
import { emptyAssets, keepAssets, loadPlanAssets } from './assets';
import {
  composeGlows,
  composeRoom,
  composeWeather,
  type RoomCanvases,
  type Shown,
} from './compose';
import type { Resolve, RoomFileError } from './files';
import { MAX_STEP_MS, type ParticleField, stepField } from './particles';
import { Stills } from './stills';
import { meanColour, paintTime, repaintTime, type TimePicture } from './timePicture';
import { fieldsOf } from './weather';

interface RoomEvents {
  /** Called when a room is first shown. */
  onReady?(): void;
  /** Called with the room that is on the canvases from now on. */
  onShown?(state: RoomState): void;
  onError?(error: RoomFileError): void;
  onOverlay?(overlay: RoomOverlay): void;
  /** Reports which canvases have content. */
  onLayersUsed?(used: LayersUsed): void;
}

export interface LayersUsed {
  front: boolean;
  glow: boolean;
  fx: boolean;
}

interface Scene {
  manifest: RoomManifest;
  state: RoomState;
  resolve: Resolve;
}

/** The number of steps in the fade between two times of day. */
const MIX_STEPS = 128;
const MIN_SCALE = 0.05;
/** Smaller changes of the resolution are invisible. */
const MIN_RESOLUTION_CHANGE = 0.01;

/**
 * Draws a room. Each time of day is painted once, and then only the finished pictures are combined.
 * The loop runs only while light, weather or the time of day changes.
 */
export class RoomRenderer {
  private scene: Scene | null = null;
  private target: RoomTimeMix | null = null;
  /** Pixels of the canvases for one of the room. */
  private scale = 0;
  private fadeMs = 1200;
  /** A fade between two times of day. It starts once both are painted. */
  private fade: { from: RoomTime; to: RoomTime; start: number | null } | null = null;

  private assets = emptyAssets();
  private readonly pictures = new Map<RoomTime, TimePicture>();
  private readonly painting = new Map<RoomTime, Promise<void>>();
  /** Increases when all paintings, finished or not, become outdated. */
  private edition = 0;
  private isRepainting = false;
  private isReady = false;
  private readonly failed = new Set<string>();

  private fields: ReadonlyMap<string, ParticleField> = new Map();
  private readonly reducedMotion = matchMedia('(prefers-reduced-motion: reduce)');
  private readonly loop: FrameLoop;
  private fps = 30;
  /** When the last frame was drawn; `null` after a pause. */
  private drawnAt: number | null = null;
  private readonly stills = new Stills();

  // The state that was drawn and reported last.
  private composed = '';
  private overlay = '';
  private used = '';

  constructor(
    private readonly canvases: RoomCanvases,
    private readonly events: RoomEvents = {},
  ) {
    this.loop = frameLoop(canvases.back, () => this.fps, this.drawFrame);
    this.reducedMotion.addEventListener('change', this.onReduced);
  }

  dispose() {
    this.scene = null;
    this.dropPaintings();
    this.loop.stop();
    this.stills.uncover();
    this.reducedMotion.removeEventListener('change', this.onReduced);
  }

  setScene(manifest: RoomManifest, state: RoomState, resolve: Resolve) {
    const before = this.scene;
    this.scene = { manifest, state, resolve };
    // Packs use the same names for different files, so drop the old ones.
    if (before && before.resolve !== resolve) this.assets = emptyAssets();
    const isSameRoom =
      before?.manifest === manifest &&
      before.resolve === resolve &&
      structureKey(before.state) === structureKey(state);
    if (isSameRoom && this.pictures.size > 0 && this.painting.size === 0) {
      if (this.isRepainting) return;
      if (detailKey(before.state) === detailKey(state)) this.events.onShown?.(state);
      else void this.repaint();
      return;
    }
    if (isSameRoom && detailKey(before.state) === detailKey(state)) return;
    this.isReady = false;
    this.failed.clear();
    this.dropPaintings();
    void this.refresh();
  }

  /** 0 until `setResolution` is called. */
  get resolution() {
    return this.scale;
  }

  /** `scale` is the number of display pixels for one of the room. */
  setResolution(scale: number) {
    const next = clamp(scale, MIN_SCALE, 1);
    if (Math.abs(next - this.scale) < MIN_RESOLUTION_CHANGE) return;
    this.scale = next;
    this.dropPaintings();
    void this.refresh();
  }

  /** 0 stops all movement. */
  setFps(fps: number) {
    this.fps = Math.max(0, fps);
    this.loop.resume();
    if (!this.fade || !this.isStill) return;
    this.fade = null;
    void this.refresh();
  }

  setFadeMs(ms: number) {
    this.fadeMs = Math.max(0, ms);
  }

  /** Sets the time of day. Changes fade, except for the clock's own slow one. */
  setMix(mix: RoomTimeMix) {
    const [before, shown] = [this.target, this.currentMix()];
    this.target = mix;
    const isOther = before && (before.from !== mix.from || before.to !== mix.to);
    if (shown && isOther && mix.from === mix.to && this.fadeMs > 0 && !this.isStill) {
      const from = shown.t >= 0.5 ? shown.to : shown.from;
      this.fade = from === mix.to ? null : { from, to: mix.to, start: null };
    }
    void this.refresh();
  }

  /** Returns the times of day that are shown now. */
  currentMix(): RoomTimeMix | null {
    if (!this.fade) return this.target;
    const { from, to, start } = this.fade;
    const elapsed = start === null ? 0 : (performance.now() - start) / this.fadeMs;
    return { from, to, t: ease(Math.min(1, elapsed)) };
  }

  private dropPaintings() {
    this.edition++;
    this.pictures.clear();
    this.painting.clear();
  }

  /** Returns the times of day that must be painted. */
  private times(): RoomTime[] {
    if (this.fade) return [this.fade.from, this.fade.to];
    if (!this.target) return [];
    const { from, to, t } = this.target;
    if (from === to || t >= 1) return [to];
    return t <= 0 ? [from] : [from, to];
  }

  private async paint(time: RoomTime) {
    const { scene, edition, scale, assets } = this;
    if (!scene) return;
    const plan = roomDrawPlan(scene.manifest, scene.state, time);
    const { errors } = await loadPlanAssets(plan, scene.resolve, assets);
    if (edition !== this.edition) return;
    for (const error of errors) {
      if (!this.failed.has(error.file)) this.events.onError?.(error);
      this.failed.add(error.file);
    }
    this.pictures.set(time, paintTime(plan, { assets, scale }));
  }

  private paintOnce(time: RoomTime) {
    const pending = this.painting.get(time);
    if (pending) return pending;
    const job = this.paint(time).finally(() => {
      if (this.painting.get(time) === job) this.painting.delete(time);
    });
    this.painting.set(time, job);
    return job;
  }

  /** Paints missing times of day, and shows the result. */
  private async refresh() {
    if (!this.scene || !this.target || this.scale === 0) return;
    const { edition } = this;
    const missing = this.times().filter((time) => !this.pictures.has(time));
    if (missing.length > 0) await Promise.all(missing.map((time) => this.paintOnce(time)));
    const times = this.times();
    // If the times have changed during the painting, that change has its own refresh.
    if (edition !== this.edition || !times.every((time) => this.pictures.has(time))) return;
    if (this.fade) this.fade.start ??= performance.now();
    for (const time of this.pictures.keys()) if (!times.includes(time)) this.pictures.delete(time);
    if (this.painting.size === 0)
      keepAssets(
        this.assets,
        [...this.pictures.values()].map(({ plan }) => plan),
      );
    this.updateFields();
    this.show();
    if (this.isReady) return;
    this.isReady = true;
    this.events.onReady?.();
  }

  /** Updates the paintings to the scene's current colours and items. */
  private async repaint() {
    this.isRepainting = true;
    try {
      for (;;) {
        const { scene, edition, scale, assets } = this;
        if (!scene) return;
        const plans = [...this.pictures.keys()].map((time) =>
          roomDrawPlan(scene.manifest, scene.state, time),
        );
        await Promise.all(plans.map((plan) => loadPlanAssets(plan, scene.resolve, assets)));
        if (scene !== this.scene || edition !== this.edition) continue;
        for (const plan of plans) {
          const picture = this.pictures.get(plan.time);
          if (picture) this.pictures.set(plan.time, repaintTime(picture, plan, { assets, scale }));
        }
        this.show();
        return;
      }
    } finally {
      this.isRepainting = false;
    }
  }

  /** Returns the visible pictures from bottom to top, with their weights. */
  private shown(): Shown {
    const mix = this.currentMix();
    if (!mix) return [];
    const [before, after] = [this.pictures.get(mix.from), this.pictures.get(mix.to)];
    if (!before || !after || before === after) {
      const only = after ?? before;
      return only ? [{ picture: only, weight: 1 }] : [];
    }
    const weight = Math.round(clamp(mix.t, 0, 1) * MIX_STEPS) / MIX_STEPS;
    return [
      { picture: before, weight: 1 - weight },
      { picture: after, weight },
    ].filter((each) => each.weight > 0);
  }

  private hasMovement() {
    if (this.fade?.start) return true;
    if (this.fields.size > 0 && !this.reducedMotion.matches) return true;
    return [...this.pictures.values()].some(({ movingGlows }) => movingGlows.length > 0);
  }

  private get isStill() {
    return this.fps === 0;
  }

  private readonly drawFrame = (now: number) => {
    const elapsed = this.drawnAt === null ? 0 : Math.min(now - this.drawnAt, MAX_STEP_MS);
    if (this.fade?.start && now - this.fade.start >= this.fadeMs) {
      this.fade = null;
      void this.refresh();
    }
    this.draw(now, elapsed);
    const hasMovement = this.hasMovement();
    this.drawnAt = hasMovement ? now : null;
    return hasMovement ? 0 : Infinity;
  };

  /** Redraws everything, even without changes. */
  private show() {
    this.composed = '';
    this.draw(performance.now(), 0);
    if (this.hasMovement()) this.loop.resume();
    const [top] = this.shown();
    if (top) this.events.onShown?.(top.picture.plan.state);
  }

  private draw(now: number, elapsed: number) {
    const shown = this.shown();
    if (shown.length === 0) return;
    const key = shown.map(({ picture, weight }) => `${picture.plan.time} ${weight}`).join();
    const isOther = key !== this.composed;
    this.composed = key;
    if (isOther) {
      composeRoom(this.canvases, shown, this.assets, this.scale);
      this.stills.cover(this.unchangingCanvases(shown));
      this.reportShown(shown);
    }
    if (isOther || shown.some(({ picture }) => picture.movingGlows.length > 0)) {
      const ms = this.isStill ? null : now;
      composeGlows(this.canvases, shown, this.assets, this.scale, ms);
    }
    if (isOther || this.fields.size > 0) {
      if (!this.reducedMotion.matches)
        for (const field of this.fields.values()) stepField(field, elapsed);
      composeWeather(this.canvases, shown, this.fields, this.scale);
    }
  }

  /** Returns the canvases that won't change until another room or time is shown. */
  private unchangingCanvases(shown: Shown) {
    const { back, front, glow } = this.canvases;
    const pictures = shown.map(({ picture }) => picture);
    const isLit = pictures.some(({ stillGlow }) => stillGlow);
    const isStill = pictures.every(({ movingGlows }) => movingGlows.length === 0);
    return [
      back,
      ...(pictures.some((picture) => picture.front) ? [front] : []),
      ...(isLit && isStill ? [glow] : []),
    ];
  }

  /** Updates the weather. Particles that are already moving stay. */
  private updateFields() {
    const layers = [...this.pictures.values()].flatMap(({ plan }) => plan.particles);
    this.fields = this.canvases.fx
      ? fieldsOf(layers, this.fields, this.reducedMotion.matches)
      : new Map();
  }

  private readonly onReduced = () => {
    this.fields = new Map();
    this.updateFields();
    this.show();
  };

  /** Reports which canvases are in use, and the room's colour behind text. */
  private reportShown(shown: Shown) {
    const pictures = shown.map(({ picture }) => picture);
    const used: LayersUsed = {
      front: pictures.some(({ front }) => front),
      glow: pictures.some(({ plan }) => plan.glows.length > 0),
      fx: this.fields.size > 0,
    };
    if (JSON.stringify(used) !== this.used) this.events.onLayersUsed?.(used);
    this.used = JSON.stringify(used);

    const mix = this.currentMix();
    const { scene } = this;
    if (!mix || !scene || !this.events.onOverlay) return;
    const { manifest } = scene;
    const sampled = Object.fromEntries(
      pictures.map((picture) => [
        picture.plan.time,
        manifest.overlay?.[picture.plan.time] ?? meanColour(picture),
      ]),
    );
    const overlay = roomOverlay(manifest, mix, sampled);
    if (overlay.color !== this.overlay) this.events.onOverlay(overlay);
    this.overlay = overlay.color;
  }
}
