import { Vec3 } from '../libraries';
import type { Plan } from './plans';

/** Something that she has begun to build. */
export interface Work {
  name: string;
  plan: Plan;
  corner: [x: number, y: number, z: number];
}

/** So far she goes to finish something before she begins it anew. */
const NEAR = 100;

/** What is begun and not finished yet. */
export class Works {
  constructor(private works: Work[] = []) {}

  get all(): readonly Work[] {
    return this.works;
  }

  begin(work: Work): void {
    this.works = [...this.works.filter(({ name }) => name !== work.name), work];
  }

  end(work: Work): void {
    this.works = this.works.filter((other) => other !== work);
  }

  find(name: string, here: Vec3): Work | undefined {
    return this.works.find(
      (work) => work.name === name && new Vec3(...work.corner).distanceTo(here) < NEAR,
    );
  }
}
