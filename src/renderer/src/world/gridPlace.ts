import { useLayoutEffect, useState } from 'react';

/** Returns the number of cards in a row. */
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

let lastScrollTop = 0;

/** Restores the grid's scroll position when the user returns. */
export function useKeptPlace(grid: HTMLElement | null): void {
  useLayoutEffect(() => {
    const screen = grid?.closest('main');
    if (!screen) return;
    screen.scrollTop = lastScrollTop;
    return () => {
      lastScrollTop = screen.scrollTop;
    };
  }, [grid]);
}
