import { basename } from 'node:path';
import { codeOf } from '#shared/codedError';
import { Listeners } from '../service/listeners';
import { logger } from '../service/log';

// The user's files that can't be used. The window shows their names.

const troubled = new Set<string>();
const changed = new Listeners<void>('file troubles');

export const onFileTroubles = (listener: () => void) => changed.add(listener);

export const fileTroubles = (): readonly string[] => [...troubled];

export function noteTrouble(path: string, error: unknown): void {
  if (troubled.has(path)) return;
  troubled.add(path);
  logger.warn(`${basename(path)} can't be used (${codeOf(error) ?? 'damaged'}); it stays as it is`);
  changed.notify();
}

export function noteUsable(path: string): void {
  if (troubled.delete(path)) changed.notify();
}
