import { randomUUID } from 'node:crypto';

let sessionId: string | undefined;

/** Returns the id of this run of the program. */
export function processSessionId(): string {
  sessionId ??= uuidv7();
  return sessionId;
}

/** Returns a UUID that sorts by time. */
export function uuidv7(now = Date.now()): string {
  const time = (Math.max(0, Math.floor(now)) % 2 ** 48).toString(16).padStart(12, '0');
  // A version 4 UUID has its variant and random digits in the same positions.
  return `${time.slice(0, 8)}-${time.slice(8)}-7${randomUUID().slice(15)}`;
}
