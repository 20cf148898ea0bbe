import type { WebContents } from 'electron';
import { clamp } from '#shared/numbers';

/** The shell's levels, each a fifth larger than the one before. */
const SMALLEST = -1;
const LARGEST = 6;
const STEP = 0.5;

/** By what the key says: where it lies differs from keyboard to keyboard. */
const STEPS: Partial<Record<string, number>> = { '+': STEP, '=': STEP, '-': -STEP, _: -STEP };

/**
 * Lets all that a page shows grow with Ctrl or Cmd and plus, shrink with minus, and take its own
 * size again with 0. Chromium remembers it.
 */
export function zoomByKeys(page: WebContents): void {
  page.on('before-input-event', (event, { type, key, code, control, meta, alt }) => {
    const isAsked = process.platform === 'darwin' ? meta : control;
    // With Alt as well, Ctrl only writes a letter on some keyboards.
    if (type !== 'keyDown' || !isAsked || alt) return;
    const step = STEPS[key];
    if (step) page.zoomLevel = clamp(page.zoomLevel + step, SMALLEST, LARGEST);
    else if (key === '0' || code === 'Digit0') page.zoomLevel = 0;
    else return;
    event.preventDefault();
  });
}
