/** A rectangle on the display or in a page, in logical pixels. */
export interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}
