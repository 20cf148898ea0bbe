import type { Colour } from './colour';

/** What there is to paint of somebody. */
export interface Appearance {
  skin: Colour;
  eyes: Colour;
  brows?: Colour;
  lips?: Colour;
  cheeks?: boolean;
  hair?: Hair;
  /** A hat or a scarf on the head. */
  hat?: { colour: Colour; band?: Colour /** Also around the face. */; wrapped?: boolean };
  beard?: { colour: Colour; kind: 'full' | 'moustache' | 'stubble' };
  glasses?: Colour;
  /** On top of the head. */
  ears?: { colour: Colour; inside: Colour };
  /** An animal's, around the nose. */
  muzzle?: Colour;
  clothes: Clothes;
  trousers: Colour;
  skirt?: Colour;
  socks?: Colour;
  shoes: Colour;
}

export interface Hair {
  colour: Colour;
  /** How many pixels it reaches down from the crown, at the back: 8 to the neck, 20 to the waist. */
  reach: number;
  /** How many it hangs into the face, for each column from her right to her left. */
  fringe: readonly number[];
  curly?: boolean;
  /** Another colour towards its ends. */
  tips?: Colour;
}

export interface Clothes {
  colour: Colour;
  second?: Colour;
  /** How many pixels of the arm the sleeve covers. */
  sleeve?: number;
  /**
   * The front from the collar down: "." is the cloth, "2" the second colour, "s" skin, "d" cloth in
   * the shade. What is missing below is like the last row.
   */
  front?: readonly string[];
}
