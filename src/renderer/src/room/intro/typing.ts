import { fnv1a } from '#shared/fnv1a';

/** A partly typed line. */
export interface TypedLine {
  /** The typed text without its newest character. */
  typed: string;
  fresh: string;
  /** The opacity of the newest character, from 0 to 1. */
  freshIn: number;
  /** The rest of the text. It already takes up space, so that the line never moves. */
  rest: string;
  done: boolean;
  /** The number of visible dots at the end, up to three. */
  dots: number;
  dot: string | null;
}

const START_MS = 300;
const CHAR_MS = 17;
const SPREAD_MS = 3;
const SPACE_MS = 6;
const PUNCTUATION_MS = 24;
/** Longer lines are typed faster, to take at most this long. */
const MAX_TYPING_MS = 900;
const CHAR_IN_MS = 12;
const DOT_STEP_MS = 400;
const KEPT_PLANS = 8;

const ELLIPSIS = /(?:…+|⋯+|\.{3,}|。{3,})\s*$/;

interface TypingPlan {
  body: string;
  dot: string | null;
  units: string[];
  /** The time at which each character appears. */
  at: number[];
  end: number;
}

const segmenter = new Intl.Segmenter(undefined, { granularity: 'grapheme' });

/** Returns a number that seems random, but is always the same. */
function mix(seed: number, n: number): number {
  let h = seed ^ Math.imul(n + 1, 0x9e3779b1);
  h = Math.imul(h ^ (h >>> 15), 0x2c1b3c6d);
  h = Math.imul(h ^ (h >>> 12), 0x297a2d39);
  return (h ^ (h >>> 15)) >>> 0;
}

/** Returns the delay after each character. */
function delays(units: readonly string[], seed: number): number[] {
  const raw = units.map((unit, i) => {
    const extra = /^\s+$/.test(unit) ? SPACE_MS : /^\p{P}+$/u.test(unit) ? PUNCTUATION_MS : 0;
    return CHAR_MS - SPREAD_MS + (mix(seed, i) % (2 * SPREAD_MS + 1)) + extra;
  });
  const total = raw.reduce((sum, delay) => sum + delay, 0);
  return total > MAX_TYPING_MS ? raw.map((delay) => (delay * MAX_TYPING_MS) / total) : raw;
}

function makePlan(text: string): TypingPlan {
  const ending = ELLIPSIS.exec(text);
  const body = ending ? text.slice(0, ending.index) : text;
  const dot = ending && (ending[0].startsWith('。') ? '。' : '.');
  const units = Array.from(segmenter.segment(body), ({ segment }) => segment);
  let end = START_MS;
  const at = delays(units, fnv1a(body)).map((delay) => {
    end += delay;
    return end - delay;
  });
  return { body, dot, units, at, end };
}

const plans = new Map<string, TypingPlan>();

function planOf(text: string): TypingPlan {
  const plan = plans.get(text) ?? makePlan(text);
  plans.set(text, plan);
  const [oldest] = plans.keys();
  if (plans.size > KEPT_PLANS && oldest !== undefined) plans.delete(oldest);
  return plan;
}

/** Returns the state of a line `age` milliseconds after it began. */
export function typedAt(text: string, age: number, isReduced = false): TypedLine {
  if (isReduced) {
    return { typed: text, fresh: '', freshIn: 1, rest: '', done: true, dots: 0, dot: null };
  }
  const { body, dot, units, at, end } = planOf(text);
  const count = at.filter((time) => time <= age).length;
  const typed = units.slice(0, Math.max(0, count - 1)).join('');
  const fresh = units[count - 1] ?? '';
  const done = count === units.length && age >= end;
  return {
    typed,
    fresh,
    done,
    dot,
    freshIn: count > 0 ? Math.min(1, (age - (at[count - 1] ?? 0)) / CHAR_IN_MS) : 0,
    rest: body.slice(typed.length + fresh.length),
    dots: done && dot ? 1 + (Math.floor((age - end) / DOT_STEP_MS) % 3) : 0,
  };
}
