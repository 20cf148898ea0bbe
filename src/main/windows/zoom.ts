import type { WebContents } from 'electron';
import { clamp } from '#shared/numbers';

/** The shell's zoom levels. Each is 20% larger than the one before. */
const MIN_LEVEL = -1;
const MAX_LEVEL = 6;
const STEP = 0.5;

/** By the key's character, because its position differs between keyboards. */
const STEPS: Partial<Record<string, number>> = { '+': STEP, '=': STEP, '-': -STEP, _: -STEP };

/**
 * Zooms a page with Ctrl or Cmd and plus or minus, and resets it with 0. Chromium remembers the
 * level.
 */
export function zoomByKeys(page: WebContents): void {
  page.on('before-input-event', (event, { type, key, code, control, meta, alt }) => {
    const hasModifier = process.platform === 'darwin' ? meta : control;
    // On some keyboards, Ctrl and Alt together type a character.
    if (type !== 'keyDown' || !hasModifier || alt) return;
    const step = STEPS[key];
    if (step) page.zoomLevel = clamp(page.zoomLevel + step, MIN_LEVEL, MAX_LEVEL);
    else if (key === '0' || code === 'Digit0') page.zoomLevel = 0;
    else return;
    event.preventDefault();
  });
}
