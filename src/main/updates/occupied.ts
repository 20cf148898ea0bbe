import { isAnyoneOnCall } from '../calls/registry';
import { isAnyonePlaying } from '../companions/playing';

/**
 * Whether the user is in a game, on a call, or sharing the screen. An update must not interrupt
 * that.
 */
export const isOccupied = (): boolean => isAnyonePlaying() || isAnyoneOnCall();
