import { z } from 'zod';
import { Vec3 } from '../libraries';
import { PlanSchema } from './plans';

export const WorkSchema = z.object({
  name: z.string(),
  plan: PlanSchema,
  corner: z.tuple([z.number(), z.number(), z.number()]),
  isDone: z.boolean().optional(),
});
/** Something that she has built, or begun to. */
export type Work = z.infer<typeof WorkSchema>;

const MAX_WORKS = 24;

/** What she has begun, and what she has built before: she may be asked to take it away. */
export class Works {
  constructor(private works: Work[]) {}

  get all(): readonly Work[] {
    return this.works;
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

  /** The latest of that name. */
  find(name: string, place: Vec3, within: number): Work | undefined {
    return this.works.findLast(
      (work) => work.name === name && new Vec3(...work.corner).distanceTo(place) < within,
    );
  }
}
