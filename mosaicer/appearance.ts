import type { Colour } from './colour';

/** What the skin shows of a person. */
export interface Appearance {
  skin: Colour;
  eyes: Colour;
  brows?: Colour;
  lips?: Colour;
  cheeks?: boolean;
  hair?: Hair;
  /** A hat or a scarf on the head. */
  hat?: {
    colour: Colour;
    band?: Colour;
    /** It is a scarf that also covers the sides of the face. */
    wrapped?: boolean;
  };
  beard?: { colour: Colour; kind: 'full' | 'moustache' | 'stubble' };
  glasses?: Colour;
  /** Animal ears on top of the head. */
  ears?: { colour: Colour; inside: Colour };
  /** The colour around an animal's nose. */
  muzzle?: Colour;
  clothes: Clothes;
  trousers: Colour;
  skirt?: Colour;
  socks?: Colour;
  shoes: Colour;
}

export interface Hair {
  colour: Colour;
  /** The length at the back, in pixels from the crown: 8 reaches the neck, 20 the waist. */
  reach: number;
  /** How many pixels hang into the face, for each column from the person's right to their left. */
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
   * The front from the collar down, one row a text: "." is cloth, "2" the second colour, "s" skin,
   * "d" shaded cloth. The last row repeats further down.
   */
  front?: readonly string[];
}
