import { showIn } from './show';
import { speak } from './speak';
import { isChatAborted, runNextTurn } from './turns';

const FORGE = 'FORGE_HOST_BLOCKED: ';
const REASON_CHARS = 200;

/** A companion that set out for a game didn't get there, and says so in the chat. */
export async function sendLaunchFailedTurn(characterId: string, reason: string): Promise<void> {
  const note = noteFor(reason);
  const show = showIn(characterId);
  try {
    await runNextTurn(characterId, (signal) =>
      speak({ characterId, surface: 'chat', note, tools: [], show }, signal),
    );
  } catch (error) {
    if (!isChatAborted(error)) throw error;
  }
}

function noteFor(reason: string): string {
  const why = (reason.trim().split(/\r?\n/)[0] || 'unknown error').slice(0, REASON_CHARS);
  return why.startsWith(FORGE)
    ? `[System note, not the player speaking: you could not join the Minecraft world, and you are still here in chat. The reason: ${why.slice(FORGE.length)} Tell the player that in your own words, in one or two short lines. Do not offer to try again in this world, and do not pretend you got in.]`
    : `[System note — not the player speaking: your attempt to join the Minecraft world just failed (${why}). You never made it in; you are NOT in the world, you are still here in chat. Tell the player the join failed and that you can try again — one short line, in your own voice. Do not pretend you got in.]`;
}
