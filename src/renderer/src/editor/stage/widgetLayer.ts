/** A widget can also be grabbed this far outside its edge. */
const REACH_PX = 6;

/** Returns the place of the widgets' layer in the window; `undefined` without widgets. */
export const widgetLayer = () =>
  document.querySelector('[data-room-widgets]')?.getBoundingClientRect();

/** Returns the id of the topmost widget at a point of the window. */
export function widgetAt(x: number, y: number): string | undefined {
  const widgets = [...document.querySelectorAll<HTMLElement>('[data-widget-id]')];
  const found = widgets.findLast((widget) => {
    const { left, top, right, bottom } = widget.getBoundingClientRect();
    const isAcross = x >= left - REACH_PX && x <= right + REACH_PX;
    return isAcross && y >= top - REACH_PX && y <= bottom + REACH_PX;
  });
  return found?.dataset.widgetId;
}
