import { isLate, isOutOfReach } from '../../service/reach';

/** Whether a step failed because of the network or in the service. */
export const classifyGenError = (error: unknown): 'network' | 'generation_failed' =>
  isOutOfReach(error) || isLate(error) ? 'network' : 'generation_failed';
