import { setTimeout as sleep } from 'node:timers/promises';
import type { Usage } from '../driver/processes';

const SECONDS = 5;

/** What a program takes in a second. */
export async function usageInSecond(program: {
  usage: () => Usage;
}): Promise<{ ms: number; wakeUps: number }> {
  const before = program.usage();
  await sleep(SECONDS * 1000);
  const after = program.usage();
  let wakeUps = 0;
  for (const [thread, count] of after.waits) wakeUps += count - (before.waits.get(thread) ?? 0);
  return { ms: (after.ms - before.ms) / SECONDS, wakeUps: wakeUps / SECONDS };
}
