/** A part of a world. Each has its own land, so the same coordinates mean another place there. */
export type Dimension = 'overworld' | 'nether' | 'end';

/** Returns the dimension for the game's name, such as "the_nether". */
export const dimensionOf = (name: string): Dimension => {
  if (/nether/.test(name)) return 'nether';
  return /end$/.test(name) ? 'end' : 'overworld';
};

/** The name of each dimension in texts for the model. */
export const DIMENSIONS: Readonly<Record<Dimension, string>> = {
  overworld: 'the normal world',
  nether: 'the Nether',
  end: 'the End',
};
