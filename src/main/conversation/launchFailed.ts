import { intoChat } from './deliver';
import { speak } from './speak';
import type { Surface } from './surroundings';
import { isChatAborted, runNextTurn } from './turns';

const FORGE = 'FORGE_HOST_BLOCKED: ';
const REASON_CHARS = 200;

interface Attempt {
  /** Where the user reads or hears about it. */
  surface: Surface;
  /** The name of the game. */
  game: string;
  why: string;
}

/** Tells the user, in the companion's words, that she couldn't join a game. */
export async function sendLaunchFailedTurn(
  characterId: string,
  { surface, ...attempt }: Attempt,
): Promise<void> {
  const note = noteFor(attempt);
  const deliver = intoChat(characterId);
  try {
    await runNextTurn(characterId, (signal) =>
      speak({ characterId, surface, note, tools: [], deliver }, signal),
    );
  } catch (error) {
    if (!isChatAborted(error)) throw error;
  }
}

function noteFor({ game, why }: Omit<Attempt, 'surface'>): string {
  const reason = (why.trim().split(/\r?\n/)[0] || 'unknown error').slice(0, REASON_CHARS);
  return reason.startsWith(FORGE)
    ? `[System note, not the player speaking: you could not join the ${game} world, and you are still here in chat. The reason: ${reason.slice(FORGE.length)} Tell the player that in your own words, in one or two short lines. Do not offer to try again in this world, and do not pretend you got in.]`
    : `[System note — not the player speaking: your attempt to join the ${game} world just failed (${reason}). You never made it in; you are NOT in the world, you are still here in chat. Tell the player the join failed and that you can try again — one short line, in your own voice. Do not pretend you got in.]`;
}
