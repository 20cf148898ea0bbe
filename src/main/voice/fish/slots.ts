import { printOf } from '../services';

const MAX_IN_FLIGHT = 4;

/** The running requests of each key, and the waiting ones in order. */
const slots = new Map<string, { active: number; waiting: (() => void)[] }>();

/**
 * Waits until another request with this key may start. Returns a function to call when it has
 * ended.
 */
export async function acquireFishSlot(key: string): Promise<() => void> {
  const print = printOf(key);
  const slot = slots.get(print) ?? { active: 0, waiting: [] };
  slots.set(print, slot);
  if (slot.active < MAX_IN_FLIGHT) slot.active++;
  else await new Promise<void>((begin) => slot.waiting.push(begin));

  let isHeld = true;
  return () => {
    if (!isHeld) return;
    isHeld = false;
    const next = slot.waiting.shift();
    if (next) next();
    else if (--slot.active === 0) slots.delete(print);
  };
}
