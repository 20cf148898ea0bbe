import { useEffect, useState } from 'react';
import { clamp } from '#shared/numbers';
import { useIsAway } from './away';
import styles from './GatherPixels.module.css';
import { useReducedMotion } from './useReducedMotion';

/** Rows of five cells: "x" is body, "o" an eye. */
const PATTERNS = {
  a: '.x.x. .oxo. x.x.x .xxx. .x.x.',
  b: 'x...x .x.x. .oxo. x.x.x .x.x.',
  c: '.xxx. .o.o. ..x.. .x.x. x.x.x',
  d: '..x.. x...x .xxx. xo.ox ..x..',
  e: '.x.x. x...x .oxo. .x.x. ..x..',
  f: '..x.. .x.x. x...x .oxo. .x.x.',
  g: 'x.x.x .x.x. ..x.. .o.o. .xxx.',
  h: '.x.x. ..x.. ox.xo ..x.. x...x',
  i: '..x.. .xxx. xo.ox .x.x. ..x..',
  j: 'x...x .oxo. .x.x. x...x ..x..',
  k: '.xxx. x...x .o.o. .xxx. x...x',
  l: '..x.. x.x.x .x.x. .o.o. .xxx.',
} as const;

const CYCLES = { a: 'aef', b: 'bgh', c: 'cij', d: 'dkl' } as const;
const STEP_MS = 8000;
const FADE_MS = 400;
const GATHERED_MS = 3200;
/** Draw only a few frames: animating each pixel would repaint all the time. */
const BEAT_MS = 350;

interface GatherPixelsProps {
  cycle?: keyof typeof CYCLES;
  /** Milliseconds before the first change, so that several creatures don't change in step. */
  stagger?: number;
  large?: boolean;
  /** Rests with closed eyes. */
  asleep?: boolean;
  className?: string;
}

/** A small creature of pixels that takes a new shape now and then. */
export function GatherPixels({
  cycle = 'd',
  stagger = 0,
  large = false,
  asleep = false,
  className = '',
}: GatherPixelsProps) {
  /** `ms` is the time since this shape began to gather. */
  const [{ step, ms }, setTime] = useState({ step: 0, ms: -stagger });
  const isStill = useReducedMotion();
  const isAway = useIsAway();
  const isWhole = isStill || asleep || ms >= GATHERED_MS;
  const isResting = asleep || (isAway && isWhole);
  useEffect(() => {
    if (isResting) return;
    const wait = isWhole ? STEP_MS - ms : ms < 0 ? -ms : BEAT_MS;
    const next = isWhole ? { step: step + 1, ms: 0 } : { step, ms: ms + wait };
    const timer = setTimeout(setTime, wait, next);
    return () => clearTimeout(timer);
  }, [step, ms, isWhole, isResting]);

  const name = CYCLES[cycle][step % 3] as keyof typeof PATTERNS;
  const counts = { x: 0, o: 0 };
  const cells = PATTERNS[name].split(' ').flatMap((row, y) =>
    [...row].flatMap((kind, x) => {
      if (kind === '.') return [];
      const i = counts[kind as 'x' | 'o']++;
      const appearsAt = kind === 'o' ? 2500 + i * 300 : (((i * 37) % 17) / 17) * 2200;
      const opacity = isWhole ? 1 : clamp((ms - appearsAt) / FADE_MS, 0, 1);
      return [{ x, y, eye: kind === 'o', opacity }];
    }),
  );
  return (
    <span
      aria-hidden="true"
      className={`${styles.creature} ${className}`}
      data-large={large ? '' : undefined}
      data-asleep={asleep ? '' : undefined}
    >
      {cells.map(({ x, y, eye, opacity }) => (
        <i
          key={`${x} ${y}`}
          data-eye={eye ? '' : undefined}
          style={{ gridArea: `${y + 1} / ${x + 1}`, opacity }}
        />
      ))}
    </span>
  );
}
