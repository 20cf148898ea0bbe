import { Works } from './build/works';
import type { Vec3 } from './libraries';

/** What she keeps of a world when she loses the connection to it. */
export class Kept {
  /** Places by the names that she has for them. */
  readonly places = new Map<string, Vec3>();
  /** The blocks that she has placed herself, as "x,y,z". */
  readonly blocks = new Set<string>();
  /** What she has begun to build. */
  readonly works = new Works();
}
