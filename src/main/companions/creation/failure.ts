import { isLate, isOutOfReach } from '../../service/reach';

/** Whether a part of making a companion failed on the way to a service, or there. */
export const classifyGenError = (error: unknown): 'network' | 'generation_failed' =>
  isOutOfReach(error) || isLate(error) ? 'network' : 'generation_failed';
