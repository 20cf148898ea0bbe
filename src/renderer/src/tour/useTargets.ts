import { useEffect, useState } from 'react';

const MEASURE_MS = 250;

export interface Box {
  top: number;
  left: number;
  width: number;
  height: number;
}

const sides = ['top', 'left', 'width', 'height'] as const;

const areSame = (a: readonly Box[], b: readonly Box[]) =>
  a.length === b.length &&
  a.every((box, i) => sides.every((side) => Math.abs(box[side] - (b[i]?.[side] ?? 0)) < 1));

const findTarget = (target: string) => document.querySelector(`[data-tutorial="${target}"]`);

function measure(targets: readonly string[]): Box[] {
  return targets.flatMap((target) => {
    const { top, left, width, height } =
      findTarget(target)?.getBoundingClientRect() ?? new DOMRect();
    return width && height ? [{ top, left, width, height }] : [];
  });
}

/** Returns where these things are on the screen, without those that are missing. */
export function useTargets(targets: readonly string[], isFarDown = false): readonly Box[] {
  const [boxes, setBoxes] = useState<readonly Box[]>([]);
  useEffect(() => {
    let hasScrolled = false;
    const update = () => {
      const main = isFarDown && !hasScrolled && targets[0] && findTarget(targets[0]);
      if (main) {
        hasScrolled = true;
        main.scrollIntoView({ block: 'center', behavior: 'smooth' });
      }
      const next = measure(targets);
      setBoxes((now) => (areSame(now, next) ? now : next));
    };
    update();
    const timer = setInterval(update, MEASURE_MS);
    window.addEventListener('resize', update);
    return () => {
      clearInterval(timer);
      window.removeEventListener('resize', update);
    };
  }, [targets, isFarDown]);
  return boxes;
}

export const grown = ({ top, left, width, height }: Box, by: number): Box => ({
  top: top - by,
  left: left - by,
  width: width + 2 * by,
  height: height + 2 * by,
});

/** Returns the width of the area that two boxes share, or 0. */
export function overlap(a: Box, b: Box): number {
  const share = (from: 'top' | 'left', size: 'height' | 'width') =>
    Math.max(0, Math.min(a[from] + a[size], b[from] + b[size]) - Math.max(a[from], b[from]));
  return share('top', 'height') && share('left', 'width');
}
