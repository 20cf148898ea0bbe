/*
 * Draws decorative SVG shapes that fit themselves to the element around them. `Drawing` renders an
 * SVG, `useSize` measures the parent of that SVG, and the size goes to a `path` function that
 * returns the outline. The exported components supply the class and the path function. A shape
 * appears only after the first measurement, and is computed again when the parent changes its
 * size.
 */
import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import styles from './Squiggle.module.css';
import {
  squiggleBlob,
  squiggleBlobEllipse,
  squiggleEllipse,
  squiggleLine,
  squiggleRect,
} from './squiggleLines';

// Hand-drawn decoration of the game's controls, hidden from screen readers.

interface Size {
  width: number;
  height: number;
}

/** Returns the size of the parent element. */
function useSize(ref: RefObject<Element | null>): Size {
  const [size, setSize] = useState<Size>({ width: 0, height: 0 });
  useEffect(() => {
    const host = ref.current?.parentElement;
    if (!host) return;
    // The offset sizes are whole numbers, so a difference below 1 means no change. Returning the
    // same object then lets React skip the render.
    const measure = () => {
      const { offsetWidth: width, offsetHeight: height } = host;
      setSize((last) =>
        Math.abs(last.width - width) < 1 && Math.abs(last.height - height) < 1
          ? last
          : { width, height },
      );
    };
    const observer = new ResizeObserver(measure);
    observer.observe(host);
    measure();
    // The observer would otherwise go on watching the parent after this drawing is gone.
    return () => observer.disconnect();
  }, [ref]);
  return size;
}

interface SquiggleProps {
  seed: string;
  shape?: 'rect' | 'ellipse';
}

function Drawing({ className, path }: { className?: string; path(size: Size): string }) {
  const ref = useRef<SVGSVGElement>(null);
  const size = useSize(ref);
  // The size is 0 by 0 before the first measurement and while the parent is hidden. Only the path
  // is left out then: the SVG must stay, because its ref leads to the parent.
  const isSeen = size.width > 2 && size.height > 2;
  return (
    <svg ref={ref} className={className} aria-hidden>
      {isSeen && <path d={path(size)} />}
    </svg>
  );
}

export const SquiggleFrame = ({ seed, shape = 'rect' }: SquiggleProps) => (
  <Drawing
    className={styles.frame}
    path={({ width, height }) =>
      shape === 'rect' ? squiggleRect(width, height, seed) : squiggleEllipse(width, height, seed)
    }
  />
);

export const SquiggleHighlight = ({ seed, shape = 'rect' }: SquiggleProps) => (
  <Drawing
    className={styles.highlight}
    path={({ width, height }) =>
      shape === 'rect'
        ? squiggleBlob(width, height, seed)
        : squiggleBlobEllipse(width, height, seed)
    }
  />
);

/**
 * Only the width comes from the parent. The line runs at y = 4 in the SVG, however tall the parent
 * is.
 */
export const SquiggleUnderline = ({ seed }: SquiggleProps) => (
  <Drawing className={styles.underline} path={({ width }) => squiggleLine(width, 4, seed)} />
);

/** A line across a column. */
export const SquiggleRule = ({ seed }: SquiggleProps) => (
  <div className={styles.rule}>
    <Drawing className={styles.line} path={({ width }) => squiggleLine(width, 4, seed)} />
  </div>
);

/** Highlighted text. */
export const Marked = ({ seed, children }: { seed: string; children: ReactNode }) => (
  <mark className={styles.marked}>
    <SquiggleHighlight seed={seed} />
    <span>{children}</span>
  </mark>
);
