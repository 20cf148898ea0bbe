import { useLayoutEffect, useState } from 'react';

/** How many cards stand in a row of a grid. */
export function useColumns(grid: HTMLElement | null): number {
  const [columns, setColumns] = useState(1);
  useLayoutEffect(() => {
    if (!grid) return;
    const measure = () => {
      const { gridTemplateColumns } = getComputedStyle(grid);
      setColumns(gridTemplateColumns.split(' ').length);
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(grid);
    return () => observer.disconnect();
  }, [grid]);
  return columns;
}

let left = 0;

/** Whoever comes back finds the grid scrolled as they left it. */
export function useKeptPlace(grid: HTMLElement | null): void {
  useLayoutEffect(() => {
    const screen = grid?.closest('main');
    if (!screen) return;
    screen.scrollTop = left;
    return () => {
      left = screen.scrollTop;
    };
  }, [grid]);
}
