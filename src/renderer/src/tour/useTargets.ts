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

const find = (target: string) => document.querySelector(`[data-tutorial="${target}"]`);

function measure(targets: readonly string[]): Box[] {
  return targets.flatMap((target) => {
    const { top, left, width, height } = find(target)?.getBoundingClientRect() ?? new DOMRect();
    return width && height ? [{ top, left, width, height }] : [];
  });
}

/** Where the things are now that a step is about; what isn't there is left out. */
export function useTargets(targets: readonly string[], isFarDown = false): readonly Box[] {
  const [boxes, setBoxes] = useState<readonly Box[]>([]);
  useEffect(() => {
    let hasScrolled = false;
    const look = () => {
      const main = isFarDown && !hasScrolled && targets[0] && find(targets[0]);
      if (main) {
        hasScrolled = true;
        main.scrollIntoView({ block: 'center', behavior: 'smooth' });
      }
      const next = measure(targets);
      setBoxes((now) => (areSame(now, next) ? now : next));
    };
    look();
    const timer = setInterval(look, MEASURE_MS);
    window.addEventListener('resize', look);
    return () => {
      clearInterval(timer);
      window.removeEventListener('resize', look);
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

/** How wide the part is that two boxes share. */
export function overlap(a: Box, b: Box): number {
  const share = (from: 'top' | 'left', size: 'height' | 'width') =>
    Math.max(0, Math.min(a[from] + a[size], b[from] + b[size]) - Math.max(a[from], b[from]));
  return share('top', 'height') && share('left', 'width');
}
