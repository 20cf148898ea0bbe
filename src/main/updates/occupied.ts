import { isAnyoneOnCall } from '../calls/registry';
import { isAnyonePlaying } from '../companions/playing';

/** Whether the user is in a game, on a call, or shares the screen: no update may end that. */
export const isOccupied = (): boolean => isAnyonePlaying() || isAnyoneOnCall();
