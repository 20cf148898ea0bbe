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
  /** The first picture of a room is up. */
  onReady?(): void;
  /** What is on the canvases from now on: the room as it was given. */
  onShown?(state: RoomState): void;
  onError?(error: RoomFileError): void;
  onOverlay?(overlay: RoomOverlay): void;
  /** Which canvases have something on them. */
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

/** So many different pictures are shown between two times of day. */
const MIX_STEPS = 128;
const MIN_SCALE = 0.05;
/** A smaller change of resolution can't be seen. */
const LEAST_CHANGE = 0.01;

/**
 * Draws a room. It paints each time of day once and then only lays the finished pictures on one
 * another; a loop runs only while light, weather or the time of day moves.
 */
export class RoomRenderer {
  private scene: Scene | null = null;
  private target: RoomTimeMix | null = null;
  /** Pixels of the canvases for one of the room. */
  private scale = 0;
  private fadeMs = 1200;
  /** A jump from one time of day to another; it starts once both are painted. */
  private fade: { from: RoomTime; to: RoomTime; start: number | null } | null = null;

  private assets = emptyAssets();
  private readonly pictures = new Map<RoomTime, TimePicture>();
  private readonly painting = new Map<RoomTime, Promise<void>>();
  /** Another one makes all that was painted or begun useless. */
  private edition = 0;
  private isRepainting = false;
  private isReady = false;
  private readonly failed = new Set<string>();

  private fields: ReadonlyMap<string, ParticleField> = new Map();
  private readonly reduced = matchMedia('(prefers-reduced-motion: reduce)');
  private readonly loop: FrameLoop;
  private fps = 30;
  /** When the last frame was drawn; null after a rest. */
  private drawnAt: number | null = null;
  private readonly stills = new Stills();

  // What was drawn and told last.
  private composed = '';
  private overlay = '';
  private used = '';

  constructor(
    private readonly canvases: RoomCanvases,
    private readonly events: RoomEvents = {},
  ) {
    this.loop = frameLoop(canvases.back, () => this.fps, this.drawFrame);
    this.reduced.addEventListener('change', this.onReduced);
  }

  dispose() {
    this.scene = null;
    this.startAnew();
    this.loop.stop();
    this.stills.lift();
    this.reduced.removeEventListener('change', this.onReduced);
  }

  setScene(manifest: RoomManifest, state: RoomState, resolve: Resolve) {
    const before = this.scene;
    this.scene = { manifest, state, resolve };
    // Packs use the same names for different files.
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
    this.startAnew();
    void this.refresh();
  }

  /** 0 until the owner has told. */
  get resolution() {
    return this.scale;
  }

  /** `scale` is how many pixels of the display one of the room takes. */
  setResolution(scale: number) {
    const next = clamp(scale, MIN_SCALE, 1);
    if (Math.abs(next - this.scale) < LEAST_CHANGE) return;
    this.scale = next;
    this.startAnew();
    void this.refresh();
  }

  /** 0 stands still. */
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

  /** Another time of day comes gently, unless it is the clock's own slow change. */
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

  /** The times of day as they are shown at this moment. */
  currentMix(): RoomTimeMix | null {
    if (!this.fade) return this.target;
    const { from, to, start } = this.fade;
    const passed = start === null ? 0 : (performance.now() - start) / this.fadeMs;
    return { from, to, t: ease(Math.min(1, passed)) };
  }

  private startAnew() {
    this.edition++;
    this.pictures.clear();
    this.painting.clear();
  }

  /** The times of day that are to be painted. */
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
    const begun = this.painting.get(time);
    if (begun) return begun;
    const job = this.paint(time).finally(() => {
      if (this.painting.get(time) === job) this.painting.delete(time);
    });
    this.painting.set(time, job);
    return job;
  }

  /** Paints what is missing, and shows it. */
  private async refresh() {
    if (!this.scene || !this.target || this.scale === 0) return;
    const { edition } = this;
    const missing = this.times().filter((time) => !this.pictures.has(time));
    if (missing.length > 0) await Promise.all(missing.map((time) => this.paintOnce(time)));
    const times = this.times();
    // Whoever changed them meanwhile refreshes as well.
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

  /** Gives what is painted the colours and the items of the scene. */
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

  /** The pictures on screen, the lower one first, and how much each of them counts. */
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

  private moves() {
    if (this.fade?.start) return true;
    if (this.fields.size > 0 && !this.reduced.matches) return true;
    return [...this.pictures.values()].some(({ movingGlows }) => movingGlows.length > 0);
  }

  private get isStill() {
    return this.fps === 0;
  }

  private readonly drawFrame = (now: number) => {
    const passed = this.drawnAt === null ? 0 : Math.min(now - this.drawnAt, MAX_STEP_MS);
    if (this.fade?.start && now - this.fade.start >= this.fadeMs) {
      this.fade = null;
      void this.refresh();
    }
    this.draw(now, passed);
    const moves = this.moves();
    this.drawnAt = moves ? now : null;
    return moves ? 0 : Infinity;
  };

  /** Draws everything, whether or not it changed. */
  private show() {
    this.composed = '';
    this.draw(performance.now(), 0);
    if (this.moves()) this.loop.resume();
    const [top] = this.shown();
    if (top) this.events.onShown?.(top.picture.plan.state);
  }

  private draw(now: number, passed: number) {
    const shown = this.shown();
    if (shown.length === 0) return;
    const key = shown.map(({ picture, weight }) => `${picture.plan.time} ${weight}`).join();
    const isOther = key !== this.composed;
    this.composed = key;
    if (isOther) {
      composeRoom(this.canvases, shown, this.assets, this.scale);
      this.stills.rest(this.resting(shown));
      this.reportShown(shown);
    }
    if (isOther || shown.some(({ picture }) => picture.movingGlows.length > 0)) {
      const ms = this.isStill ? null : now;
      composeGlows(this.canvases, shown, this.assets, this.scale, ms);
    }
    if (isOther || this.fields.size > 0) {
      if (!this.reduced.matches) for (const field of this.fields.values()) stepField(field, passed);
      composeWeather(this.canvases, shown, this.fields, this.scale);
    }
  }

  /** The canvases that stay as they are until another room or time is shown. */
  private resting(shown: Shown) {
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

  /** Keeps what falls already, and begins what is new. */
  private updateFields() {
    const layers = [...this.pictures.values()].flatMap(({ plan }) => plan.particles);
    this.fields = this.canvases.fx
      ? fieldsOf(layers, this.fields, this.reduced.matches)
      : new Map();
  }

  private readonly onReduced = () => {
    this.fields = new Map();
    this.updateFields();
    this.show();
  };

  /** Reports which canvases are in use, and how the room looks behind text. */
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
