import { printOf } from '../services';

const MAX_IN_FLIGHT = 4;

/** The requests of each key that run, and those that wait, first come, first served. */
const slots = new Map<string, { active: number; waiting: (() => void)[] }>();

/** Waits until Fish Audio takes another request of this key. Call the answer once it has ended. */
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
