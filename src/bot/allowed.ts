import type { Call } from './body';

/** Whether only the player may ask for this call. Guests may ask for what is harmless. */
export function needsPermission({ tool, input }: Call) {
  // `allowed` opens others' things, and only the player may do that.
  if (input.allowed) return true;
  const { needsPermission = tool.kind !== 'question' } = tool;
  return typeof needsPermission === 'function' ? needsPermission(input) : needsPermission;
}

/** The input of tools that may affect others' things. */
export const ALLOWED = {
  type: 'boolean',
  description: 'Whether the player has told you to do this to what is theirs',
};

/** Ends the refusal of a call that lacks `allowed`: it tells the model how to go on. */
export const ASK_FIRST =
  'ask whether you may, or if the player has already told you to, repeat this with allowed';
