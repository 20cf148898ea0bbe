/** The input of tools that may affect others' things. */
export const ALLOWED = {
  type: 'boolean',
  description: 'Whether the player has told you to do this to what is theirs',
};

/** What to do after a call without `allowed` was refused. */
export const ASK_FIRST =
  'ask whether you may, or if the player has already told you to, repeat this with allowed';
