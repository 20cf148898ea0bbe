import { z } from 'zod';
import { Vec3 } from '../libraries';
import { PlanSchema } from './plans';

export const WorkSchema = z.object({
  name: z.string(),
  plan: PlanSchema,
  corner: z.tuple([z.number(), z.number(), z.number()]),
});
/** Something that she has begun to build. */
export type Work = z.infer<typeof WorkSchema>;

/** What is begun and not finished yet. */
export class Works {
  constructor(private works: Work[]) {}

  get all(): readonly Work[] {
    return this.works;
  }

  begin(work: Work): void {
    this.works = [...this.works.filter(({ name }) => name !== work.name), work];
  }

  end(work: Work): void {
    this.works = this.works.filter((other) => other !== work);
  }

  find(name: string, place: Vec3, within: number): Work | undefined {
    return this.works.find(
      (work) => work.name === name && new Vec3(...work.corner).distanceTo(place) < within,
    );
  }
}
