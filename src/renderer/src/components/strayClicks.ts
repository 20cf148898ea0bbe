const CONTROL = 'a[href], button, label, [role="button"]';

/**
 * Ignores the second click of a double click if the first one has replaced what was there. Many
 * people double-click everything, and would press a button that they have never seen.
 */
export function ignoreStrayClicks(): void {
  let pressed: Element | null = null;
  document.addEventListener(
    'click',
    (event) => {
      const control = (event.target as Element).closest(CONTROL);
      if (event.detail < 2) pressed = control;
      else if (pressed && control && control !== pressed) {
        event.preventDefault();
        event.stopPropagation();
      }
    },
    true,
  );
}
