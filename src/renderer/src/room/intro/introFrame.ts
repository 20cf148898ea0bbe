import { clamp } from '#shared/numbers';
import type { introEndFor } from '#shared/rooms/drawing/overlay';
import { ease, progressBetween, softIntegral } from './curves';
import { beatAt, type IntroBeat, type IntroTimes } from './introTimes';
import { STATUS_LINES } from './linkPlan';

type IntroEnd = ReturnType<typeof introEndFor>;
type IntroTone = 'dark' | 'light';

/** The size and style in which the film is shown. */
export interface IntroView {
  width: number;
  height: number;
  isReduced: boolean;
  end: IntroEnd;
  tone: IntroTone;
}

/** The index of a status line, or one of the two final lines. */
export type CaptionId = number | 'success' | 'fail';

interface Caption {
  id: CaptionId;
  /** How long the line has been shown. For the previous line, this no longer grows. */
  age: number;
  opacity: number;
}

/** Everything that one picture of the film shows. */
export interface IntroFrame {
  beat: IntroBeat;
  view: IntroView;
  /** The light in the sky. Its clock runs faster the stronger it is. */
  field: { opacity: number; clock: number; peak: number; fill: number; energy: number };
  /** The strength of each wave of light, one for each status line. */
  waves: readonly number[];
  /** The strength of the stars and the haze. */
  space: number;
  /** The opacity of the plain colour that covers everything. */
  solid: number;
  room: number;
  companion: { opacity: number; brightness: number; blur: number; rise: number };
  captions: { opacity: number; now: Caption | null; before: Caption | null };
}

const OPEN_MS = 1800;
const STEP_MS = 1200;
const LIGHT_OUT_MS = 800;
const PLACE_IN_MS = 1000;
const HER_IN_MS = 700;
const ENERGY_SPEEDUP = 0.6;
const REDUCED = { clock: 2400, energy: 0.4 };
const SETTLE_DROP = 0.4;
const FAIL_DROP = 0.65;
const FAIL_CALM_MS = 3000;
const CAPTION = { gap: 120, in: 520, out: 300, skipped: 400, fade: 1000 };

const softProgress = (t: number, from: number, to: number) =>
  ease.soft(progressBetween(t, from, to));
const sum = (values: readonly number[]) => values.reduce((all, value) => all + value, 0);

/** Returns when the light fades, for how long, and by how much. */
function fadeOfLight({ fail, climax, after }: IntroTimes) {
  if (fail !== null) return { at: fail, ms: FAIL_CALM_MS, drop: FAIL_DROP };
  if (!climax || !after) return null;
  return { at: climax.fill, ms: Math.max(1, after.lift - climax.fill), drop: SETTLE_DROP };
}

/** Returns the light's energy: each status line adds a share. */
const energyOfLines = ({ lines }: IntroTimes, t: number) =>
  sum(lines.map((start) => softProgress(t, start, start + STEP_MS))) / STATUS_LINES.length;

export function energyAt(times: IntroTimes, t: number): number {
  const calm = fadeOfLight(times);
  const energy = energyOfLines(times, t);
  return calm ? energy * (1 - calm.drop * softProgress(t, calm.at, calm.at + calm.ms)) : energy;
}

/** Returns the total energy up to `t`. No line starts after the light has begun to fade. */
function energyUntil(times: IntroTimes, t: number): number {
  const calm = fadeOfLight(times);
  const until = Math.min(t, calm?.at ?? t);
  const all = sum(times.lines.map((start) => softIntegral(until, start, STEP_MS)));
  const before = all / STATUS_LINES.length;
  if (!calm || t <= calm.at) return before;
  const lost = calm.drop * softIntegral(t, calm.at, calm.ms);
  return before + energyOfLines(times, calm.at) * (t - calm.at - lost);
}

export function motionClock(times: IntroTimes, t: number): number {
  const clock = t + ENERGY_SPEEDUP * energyUntil(times, t);
  const { climax } = times;
  if (!climax || climax.calm || t <= climax.build) return clock;
  const d = Math.max(1, climax.peak - climax.build);
  const u = Math.min(t, climax.fill);
  const s = Math.min(1, (u - climax.build) / d);
  return clock + (d * s ** 3) / 3 + Math.max(0, u - climax.peak);
}

/** Returns how the companion appears in a room: rising slightly out of a bright blur. */
export function entrance(
  progress: number,
  height: number,
): Omit<IntroFrame['companion'], 'opacity'> {
  const left = 1 - ease.inOut(progress);
  return {
    rise: 0.02 * height * (1 - ease.out(progress)),
    brightness: 1 + 0.35 * left,
    blur: 4 * left,
  };
}

function solidAt({ climax, after }: IntroTimes, t: number): number {
  const opening = 1 - softProgress(t, 0, OPEN_MS);
  if (!climax || !after || t < climax.build) return opening;
  if (t < climax.fill) return Math.max(opening, softProgress(t, climax.dim, climax.fill));
  return 1 - softProgress(t, after.lift, after.clear);
}

function captionsAt(times: IntroTimes, t: number): IntroFrame['captions'] {
  const { lines, success, fail, skip, after } = times;
  const all: { id: CaptionId; at: number }[] = lines.map((at, id) => ({ id, at }));
  if (success !== null) all.push({ id: 'success', at: success });
  if (fail !== null) all.push({ id: 'fail', at: fail });
  const index = all.findLastIndex(({ at }) => at <= t);
  const [now, before] = [all[index], all[index - 1]];

  const fadedShare = (from: number, ms: number) => ease.inOut(progressBetween(t, from, from + ms));
  const skipped = skip === null ? 0 : fadedShare(skip, CAPTION.skipped);
  const faded = success !== null && after ? fadedShare(after.textOut, CAPTION.fade) : 0;
  const opacity = (1 - skipped) * (1 - faded);
  if (!now) return { opacity, now: null, before: null };
  const { gap } = CAPTION;
  return {
    opacity,
    now: {
      id: now.id,
      age: t - now.at,
      opacity: ease.out(progressBetween(t, now.at + gap, now.at + gap + CAPTION.in)),
    },
    before: before
      ? { id: before.id, age: now.at - before.at, opacity: 1 - fadedShare(now.at, CAPTION.out) }
      : null,
  };
}

/** Returns the film's picture at `t` milliseconds, based on what is known so far. */
export function introFrame(times: IntroTimes, t: number, view: IntroView): IntroFrame {
  const { climax, after, lines } = times;
  const { isReduced } = view;
  const lightShare =
    climax && after ? 1 - softProgress(t, climax.fill, climax.fill + LIGHT_OUT_MS) : 1;
  const openingShare = isReduced
    ? softProgress(t, 0, 1200)
    : ease.inOut(progressBetween(t, 0, 1200));
  const isShining = climax !== null && !climax.calm && !isReduced && t < climax.fill;
  const isMoving = climax !== null && after !== null && !isReduced;
  return {
    beat: beatAt(times, t),
    view,
    field: {
      opacity: openingShare * lightShare,
      clock: isReduced ? REDUCED.clock : motionClock(times, t),
      peak: isShining ? softProgress(t, climax.build, climax.peak) : 0,
      fill: isShining ? softProgress(t, climax.peak, climax.fill) : 0,
      energy: isReduced ? REDUCED.energy : energyAt(times, t),
    },
    waves: STATUS_LINES.map((_line, i) => {
      const start = lines[i];
      if (isReduced) return 1;
      return start === undefined ? 0 : softProgress(t, start, start + STEP_MS);
    }),
    space: (isReduced ? openingShare : ease.inOut(progressBetween(t, 200, 1800))) * lightShare,
    solid: solidAt(times, t),
    room: after ? softProgress(t, after.success, after.success + PLACE_IN_MS) : 0,
    companion: {
      opacity: after ? softProgress(t, after.lift, after.lift + HER_IN_MS) : 0,
      ...entrance(isMoving ? progressBetween(t, after.lift, after.clear) : 1, view.height),
    },
    captions: captionsAt(times, t),
  };
}

/** Returns the colour of the captions, from 0 (light) to 1 (dark). */
export function captionInk({ solid, room, field, view }: IntroFrame): number {
  const scene = view.end === 'plain_dark' ? 0 : room;
  // The light itself brightens the sky before the plain colour covers it.
  const bright = view.tone === 'light' ? Math.max(solid, field.peak) : 0;
  const behind = bright + (1 - Math.max(solid, bright)) * scene;
  return ease.soft(clamp((behind - 0.25) / 0.5, 0, 1));
}
