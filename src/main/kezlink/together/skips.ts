import { desktopLineState, type LineOutcome } from '../lines/desktopLines';

/** Why the companion said nothing about her room. */
export type Skip = 'on_call' | 'in_game' | 'busy' | 'cooldown' | 'silence' | 'error';

/** Returns what else the companion is doing. */
export function occupationOf(characterId: string): 'on_call' | 'in_game' | null {
  const { onCall, occupied } = desktopLineState(characterId);
  if (onCall) return 'on_call';
  return occupied ? 'in_game' : null;
}

/** Converts an outcome to a reason. `gone` is the word for a companion who isn't there. */
export function skipOf<Gone extends string>(outcome: LineOutcome, gone: Gone): Skip | Gone {
  if (outcome === 'silence' || outcome === 'busy') return outcome;
  if (outcome === 'occupied') return 'in_game';
  return ['not_live', 'not_shown', 'no_room'].includes(outcome) ? gone : 'error';
}
