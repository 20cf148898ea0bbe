/** The layout of the picture for the companion: moments of the last seconds, side by side. */
export const GRID_COLS = 2;
export const GRID_ROWS = 3;
export const GRID_SPAN_MS = 6000;
