import type { Region } from '../towns';

/** What somebody does all day, and what came of it. Braces as in `telling.ts`. */
export interface Work {
  /** For the card: "a plasterer who …". */
  card: string;
  /** How it came about, in two sentences. */
  story: string;
  /** What isn't settled yet. */
  quarrel: string;
  /** What it has done to them: "hums along with door hinges". */
  quirk: string;
  wears: string;
  /** What is behind them in a picture. */
  scene: string;
  /** Where it has to be. */
  near?: Region;
  age?: readonly [from: number, to: number];
}
