import { powerMonitor } from 'electron';

let playedAt = 0;

/** Notes that the user has just done something in a companion's game. */
export function noteUserPlays(): void {
  playedAt = Date.now();
}

/**
 * Returns for how long the user has used neither mouse nor keyboard, nor played with a companion.
 * They may play with a controller or on another computer.
 */
export const userRestedMs = (): number =>
  Math.min(powerMonitor.getSystemIdleTime() * 1000, Date.now() - playedAt);
