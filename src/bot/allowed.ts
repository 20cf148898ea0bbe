/** The input of tools that may affect others' things. */
export const ALLOWED = {
  type: 'boolean',
  description: 'Whether the player has told you to do this to what is theirs',
};

/** Ends the refusal of a call that lacks `allowed`: it tells the model how to go on. */
export const ASK_FIRST =
  'ask whether you may, or if the player has already told you to, repeat this with allowed';
