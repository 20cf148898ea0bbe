import type { Region } from '../towns';

/** A person's work, and what came of it. The texts are templates for `fillTemplate`. */
export interface Work {
  /** A short description: "a plasterer who …". */
  card: string;
  /** How they came to it, in two sentences. */
  story: string;
  /** An open conflict. */
  quarrel: string;
  /** A habit from work: "hums along with door hinges". */
  quirk: string;
  wears: string;
  /** The background of a picture. */
  scene: string;
  /** The kind of town that the work needs. */
  near?: Region;
  age?: readonly [from: number, to: number];
}
