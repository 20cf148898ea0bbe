/** A place on the display or in a page, in logical pixels. */
export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}
