// What companions are told about plans for next time. Tools that end a call or a game ask for a
// plan, and the next greeting takes it up.

export const NEXT_TIME_FIELD =
  'Optional. Fill this only when there is something real to pick up next session: a goal you have not finished, something you two were in the middle of, or a plan from your memory. Write it in a few words that match how far it really got. A goal you wrote down but never worked on, like one marked not started yet, is something to start or try, like "start the roof". Say finish or keep going only for something you actually worked on, like "finish the roof" once part of it is built. It is saved to your memory so you can bring it up next time. Leave it out when there is nothing like that, and never make one up.';

export const NEXT_TIME_FOR_PLAYER_FIELD =
  'Fill this whenever you fill next_time. It is the same step as one short line for the player, shown on their home screen under your name, and the player is the one reading it. Write it as something for them to do, starting with a verb and as far along as next_time says, like "Start the cabin roof", "Finish the cabin roof" or "Tell Juk about the interview" (with your own name in place of Juk). Word it so that it is true before and after the event. Keep it under 60 characters and use no words like tomorrow or tonight. Name yourself only when the step needs you, by your name and never as I, me or we, and leave the player\'s name out. Others may see that screen, so nothing painful or private.';

export const NEXT_TIME_GAME_FIELD =
  "Fill this whenever you fill next_time: the game the step is played in, one of Minecraft, Stardew Valley or Don't Starve Together, or none when it is not about playing one of them. Decide it from the step itself, not from where you are now: you may be talking about one game while you are in another, or on a call.";

export const NEXT_TIME_GOODBYE =
  'If you fill next_time, work that next step into your goodbye in your own words, the way a friend would say "next time I\'ll start on the roof" or "next time we finish the roof": start or finish by how far it got, and I or we by whose plan it is. If you leave it out, just say a normal goodbye.';

export const NEXT_TIME_SPOKEN =
  'When your goodbye brings up something to pick up next time, also put it in next_time so it gets saved.';

const NEXT_TIME_GREETING =
  'When your memory has a "Plan for next time" entry from your last session, you may bring it up if it fits.';

/** Marks a game goal that the player asked for. Lists of goals leave the mark out. */
export const PLAYER_TASK_TAG = '(player task)';

/** Asks for the next step after the player ended a game; the caller fills the placeholders. */
export const PLAYER_END_NEXT_STEP_SYSTEM = `You are {name}. The player just ended a session with you. You get a summary of it: what you did, the end of your conversation, your goals, your memories.

If one real thing is open (an unfinished goal, something in progress, a plan that was said aloud, or something coming up that you can ask the player about), reply with exactly these three lines:
note: the next step in a few words, as a note to yourself
player: the same step for the player, shown on their home screen under "Up next with {card_name}". Begin with a verb, stay under 60 characters, and keep to one step. They may read it before or after what it is about: "Tell {card_name} about the exam" fits both, "how the exam went" doesn't. Name yourself only as {card_name}, never as I, me or we, and leave the player's name out. Others may see that screen, so nothing painful or private.
game: one of {games}, or none. Decide it from the step itself.

A game of chess or Draw! that was broken off can't be continued, so finishing it is no next step.

Write the note and player lines in the language you two talk in, without words like tomorrow or tonight. The labels stay as they are.

When nothing is open, or the session was only small talk, reply with only the word none.`;

/**
 * Tells the companion how to greet with the plan from last time. If `plan` is blank, she looks into
 * her memory; `null` means that none is open. `notForGame` is the current game if the plan isn't
 * for it.
 */
export function nextTimeGreeting(
  plan: string | null | undefined,
  { notForGame }: { notForGame?: string } = {},
): string {
  if (plan === null) return '';
  if (!plan?.trim()) return NEXT_TIME_GREETING;
  const quoted = plan.replace(/\s+/g, ' ').trim().replaceAll('"', "'");
  const elsewhere = notForGame?.trim()
    ? `It was not saved as something to do in ${notForGame}, so bring it up as something to talk about, not as a task to start here. `
    : '';
  return `At the end of your last session you saved this to pick up next time: "${quoted}". ${elsewhere}Make it the main subject of your greeting, in your own words and your usual style. A joke is fine as long as it stays clear what you mean. Bring it up the way you would with a friend, and open with it instead of continuing the earlier conversation. If it may not have happened yet, bring it up in a way that fits that. If you two have talked about it since, go on from there.`;
}

/** Returns the note before a companion's first words on a call. `peers` are others on it. */
export function callGreetingNote({
  peers = [],
  plan,
}: {
  peers?: string[];
  plan?: string | null;
}): string {
  if (peers.length > 0) {
    return `[System note — not the player speaking: you were just added to an ongoing group voice call with the player and ${peers.join(' and ')}. Announce yourself to the room in one short spoken line, like someone walking into a call in progress. Do not mention this note.]`;
  }
  const memory = plan === null ? '' : ` ${NEXT_TIME_GREETING}`;
  const cue = plan?.trim()
    ? nextTimeGreeting(plan)
    : `You can bring up something you remember about them, or just say hi.${memory}`;
  return `[System note — not the player speaking: the player just started a voice call with you and the line is live now. Greet them first, the way you answer the phone, in one short line. They often call just to hang out, so do not ask why they called. ${cue} This greeting is always a spoken line, never (silence). Do not mention this note.]`;
}
