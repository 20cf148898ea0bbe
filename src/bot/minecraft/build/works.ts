import { z } from 'zod';
import { Vec3 } from '../libraries';
import { PlanSchema } from './plans';

export const WorkSchema = z.object({
  name: z.string(),
  plan: PlanSchema,
  corner: z.tuple([z.number(), z.number(), z.number()]),
  isDone: z.boolean().optional(),
});
/** Something that she has built or begun. */
export type Work = z.infer<typeof WorkSchema>;

const MAX_WORKS = 24;
const BESIDE = 2;

/** Her buildings, finished or not. She may be asked to remove them. */
export class Works {
  private works: readonly Work[] = [];

  get all(): readonly Work[] {
    return this.works;
  }

  set all(works: readonly Work[]) {
    this.works = works;
  }

  get unfinished(): readonly Work[] {
    return this.works.filter(({ isDone }) => !isDone);
  }

  begin(work: Work): void {
    this.works = [...this.works, work].slice(-MAX_WORKS);
  }

  finish(work: Work): void {
    this.works = this.works.map((other) => (other === work ? { ...work, isDone: true } : other));
  }

  forget(work: Work): void {
    this.works = this.works.filter((other) => other !== work);
  }

  /** Whether a block at this place belongs to one of them. */
  has({ x, y, z }: Vec3): boolean {
    return this.works.some(({ plan: { width, depth, cells }, corner: [left, floor, back] }) => {
      const [dx, dy, dz] = [x - left, y - floor, z - back];
      if (dx < 0 || dx >= width || dz < 0 || dz >= depth || dy < 0) return false;
      return cells.some((cell) => cell.x === dx && cell.y === dy && cell.z === dz && cell.item);
    });
  }

  /** Returns the latest building around a place. */
  near({ x, z }: Vec3): Work | undefined {
    return this.works.findLast(({ plan: { width, depth }, corner: [left, , back] }) => {
      const [dx, dz] = [x - left, z - back];
      return dx > -BESIDE && dx < width + BESIDE && dz > -BESIDE && dz < depth + BESIDE;
    });
  }

  /** Returns the latest building of this name. */
  find(name: string, place: Vec3, within: number): Work | undefined {
    return this.works.findLast(
      (work) => work.name === name && new Vec3(...work.corner).distanceTo(place) < within,
    );
  }
}
