import { setTimeout as sleep } from 'node:timers/promises';
import type { Usage } from '../driver/processes';

export interface SecondUsage {
  /** How often its threads wake up. */
  wakeUps: number;
  /** The processor time. */
  ms: number;
}

/** Measures over `seconds`, and returns the average for one. */
export async function usageInSecond(
  program: { usage(): Usage },
  seconds = 5,
): Promise<SecondUsage> {
  const before = program.usage();
  await sleep(seconds * 1000);
  const after = program.usage();
  let wakeUps = 0;
  for (const [thread, waits] of after.waits) wakeUps += waits - (before.waits.get(thread) ?? 0);
  return { wakeUps: wakeUps / seconds, ms: (after.ms - before.ms) / seconds };
}
