import { clamp } from '#shared/numbers';
import type { introEndFor } from '#shared/rooms/drawing/overlay';
import { ease, softIntegral, span } from './curves';
import { beatAt, type IntroBeat, type IntroTimes } from './introTimes';
import { STATUS_LINES } from './linkPlan';

type IntroEnd = ReturnType<typeof introEndFor>;
type IntroTone = 'dark' | 'light';

/** What the intro is shown on, and how. */
export interface IntroView {
  width: number;
  height: number;
  isReduced: boolean;
  end: IntroEnd;
  tone: IntroTone;
}

/** A line by its place in the table of status lines, or one of the last two. */
export type CaptionId = number | 'success' | 'fail';

interface Caption {
  id: CaptionId;
  /** How long it has been there; the one before stands still at its own last moment. */
  age: number;
  opacity: number;
}

/** All that one picture of the intro shows. */
export interface IntroFrame {
  beat: IntroBeat;
  view: IntroView;
  /** The light in the sky, with a clock of its own that runs faster the more there is of it. */
  field: { opacity: number; clock: number; peak: number; fill: number; energy: number };
  /** How much of each wave of light there is, one for each status line. */
  waves: readonly number[];
  /** How much there is of stars and haze. */
  space: number;
  /** How much of the plain colour covers everything. */
  solid: number;
  room: number;
  her: { opacity: number; brightness: number; blur: number; rise: number };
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

const grown = (t: number, from: number, to: number) => ease.soft(span(t, from, to));
const sum = (values: readonly number[]) => values.reduce((all, value) => all + value, 0);

/** When the light comes to rest, how long that takes, and how much of it goes. */
function calming({ fail, climax, after }: IntroTimes) {
  if (fail !== null) return { at: fail, ms: FAIL_CALM_MS, drop: FAIL_DROP };
  if (!climax || !after) return null;
  return { at: climax.fill, ms: Math.max(1, after.lift - climax.fill), drop: SETTLE_DROP };
}

/** Each line brings its share of the light. */
const energyOfLines = ({ lines }: IntroTimes, t: number) =>
  sum(lines.map((start) => grown(t, start, start + STEP_MS))) / STATUS_LINES.length;

export function energyAt(times: IntroTimes, t: number): number {
  const calm = calming(times);
  const energy = energyOfLines(times, t);
  return calm ? energy * (1 - calm.drop * grown(t, calm.at, calm.at + calm.ms)) : energy;
}

/** All the energy until `t`. No line begins once the light comes to rest. */
function energyUntil(times: IntroTimes, t: number): number {
  const calm = calming(times);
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

/** How she comes into a room: out of a bright blur, and a little upwards. */
export function entrance(progress: number, height: number): Omit<IntroFrame['her'], 'opacity'> {
  const left = 1 - ease.inOut(progress);
  return {
    rise: 0.02 * height * (1 - ease.out(progress)),
    brightness: 1 + 0.35 * left,
    blur: 4 * left,
  };
}

function solidAt({ climax, after }: IntroTimes, t: number): number {
  const opening = 1 - grown(t, 0, OPEN_MS);
  if (!climax || !after || t < climax.build) return opening;
  if (t < climax.fill) return Math.max(opening, grown(t, climax.dim, climax.fill));
  return 1 - grown(t, after.lift, after.clear);
}

function captionsAt(times: IntroTimes, t: number): IntroFrame['captions'] {
  const { lines, success, fail, skip, after } = times;
  const all: { id: CaptionId; at: number }[] = lines.map((at, id) => ({ id, at }));
  if (success !== null) all.push({ id: 'success', at: success });
  if (fail !== null) all.push({ id: 'fail', at: fail });
  const index = all.findLastIndex(({ at }) => at <= t);
  const [now, before] = [all[index], all[index - 1]];

  const gone = (from: number, ms: number) => ease.inOut(span(t, from, from + ms));
  const skipped = skip === null ? 0 : gone(skip, CAPTION.skipped);
  const faded = success !== null && after ? gone(after.textOut, CAPTION.fade) : 0;
  const opacity = (1 - skipped) * (1 - faded);
  if (!now) return { opacity, now: null, before: null };
  const { gap } = CAPTION;
  return {
    opacity,
    now: {
      id: now.id,
      age: t - now.at,
      opacity: ease.out(span(t, now.at + gap, now.at + gap + CAPTION.in)),
    },
    before: before
      ? { id: before.id, age: now.at - before.at, opacity: 1 - gone(now.at, CAPTION.out) }
      : null,
  };
}

/** The picture of the intro at `t` milliseconds, as far as is known what will happen. */
export function introFrame(times: IntroTimes, t: number, view: IntroView): IntroFrame {
  const { climax, after, lines } = times;
  const { isReduced } = view;
  const lit = climax && after ? 1 - grown(t, climax.fill, climax.fill + LIGHT_OUT_MS) : 1;
  const opened = isReduced ? grown(t, 0, 1200) : ease.inOut(span(t, 0, 1200));
  const shines = climax !== null && !climax.calm && !isReduced && t < climax.fill;
  const moves = climax !== null && after !== null && !isReduced;
  return {
    beat: beatAt(times, t),
    view,
    field: {
      opacity: opened * lit,
      clock: isReduced ? REDUCED.clock : motionClock(times, t),
      peak: shines ? grown(t, climax.build, climax.peak) : 0,
      fill: shines ? grown(t, climax.peak, climax.fill) : 0,
      energy: isReduced ? REDUCED.energy : energyAt(times, t),
    },
    waves: STATUS_LINES.map((_line, i) => {
      const start = lines[i];
      if (isReduced) return 1;
      return start === undefined ? 0 : grown(t, start, start + STEP_MS);
    }),
    space: (isReduced ? opened : ease.inOut(span(t, 200, 1800))) * lit,
    solid: solidAt(times, t),
    room: after ? grown(t, after.success, after.success + PLACE_IN_MS) : 0,
    her: {
      opacity: after ? grown(t, after.lift, after.lift + HER_IN_MS) : 0,
      ...entrance(moves ? span(t, after.lift, after.clear) : 1, view.height),
    },
    captions: captionsAt(times, t),
  };
}

/** The captions are written in light ink at 0, and in dark ink at 1. */
export function captionInk({ solid, room, field, view }: IntroFrame): number {
  const scene = view.end === 'plain_dark' ? 0 : room;
  // Before a light colour covers the sky, its own light has made it as bright.
  const bright = view.tone === 'light' ? Math.max(solid, field.peak) : 0;
  const behind = bright + (1 - Math.max(solid, bright)) * scene;
  return ease.soft(clamp((behind - 0.25) / 0.5, 0, 1));
}
