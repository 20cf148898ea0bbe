import { type CSSProperties, useEffect, useState } from 'react';
import styles from './GatherPixels.module.css';

/** Rows of five: "x" is body, "o" an eye. */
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

interface GatherPixelsProps {
  cycle?: keyof typeof CYCLES;
  /** Milliseconds before the first change, so that several don't change as one. */
  stagger?: number;
  large?: boolean;
  /** Its eyes are closed, and it rests. */
  asleep?: boolean;
  className?: string;
}

/** A small creature of pixels that gathers itself anew now and then. */
export function GatherPixels({
  cycle = 'd',
  stagger = 0,
  large = false,
  asleep = false,
  className = '',
}: GatherPixelsProps) {
  const [step, setStep] = useState(0);
  useEffect(() => {
    if (asleep) return;
    const away = new AbortController();
    let timer: ReturnType<typeof setTimeout>;
    const wait = (ms: number) => {
      timer = setTimeout(change, ms);
    };
    const change = () => {
      // Where nobody looks, it rests.
      if (!document.hasFocus()) {
        window.addEventListener('focus', change, { once: true, signal: away.signal });
        return;
      }
      setStep((last) => last + 1);
      wait(STEP_MS);
    };
    wait(stagger + STEP_MS);
    return () => {
      clearTimeout(timer);
      away.abort();
    };
  }, [stagger, asleep]);

  const name = CYCLES[cycle][step % 3] as keyof typeof PATTERNS;
  const offset = step === 0 ? stagger / 1000 : 0;
  const counts = { x: 0, o: 0 };
  const cells = PATTERNS[name].split(' ').flatMap((row, y) =>
    [...row].flatMap((kind, x) => {
      if (kind === '.') return [];
      const i = counts[kind as 'x' | 'o']++;
      const delay = kind === 'o' ? 2.5 + i * 0.3 : (((i * 37) % 17) / 17) * 2.2;
      return [{ x, y, eye: kind === 'o', delay: (offset + delay).toFixed(2) }];
    }),
  );
  return (
    <span
      key={step}
      aria-hidden="true"
      className={`${styles.creature} ${className}`}
      data-large={large ? '' : undefined}
      data-asleep={asleep ? '' : undefined}
    >
      {cells.map(({ x, y, eye, delay }) => (
        <i
          key={`${x} ${y}`}
          data-eye={eye ? '' : undefined}
          style={{ gridArea: `${y + 1} / ${x + 1}`, '--delay': `${delay}s` } as CSSProperties}
        />
      ))}
    </span>
  );
}
