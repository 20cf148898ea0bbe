import { randomUUID } from 'node:crypto';
import type { CompanionLine, Silence, SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import { isPlaying } from '../companions/playing';
import { appendMessage } from '../history/transcript';
import { trackScopedWrite, withScopedTurn } from '../profile/barrier';
import { errorName } from '../service/log';
import { othersLine } from '../talk/callLines';
import { callGreetingNote } from '../talk/nextTime';
import { type Deliver, intoChat } from './deliver';
import { overhear } from './parts';
import type { Show } from './show';
import { type Occasion, speak } from './speak';
import { chatLog, isChatAborted, isTurnRunning, runTurn, storeRow } from './turns';

// What companions say on a call without being asked. Only a failed greeting rejects: the user waits
// for it.

/** After this many lines between companions, one is asked to let the talk rest. */
const WIND_DOWN_DEPTH = 4;
const QUOTED_CHARS = 300;
/** Often only the game ended with the goodbye, and the call goes on beside a sleeping user. */
const AFTER_GOODBYE =
  'If you two have already said goodbye, say nothing more and hang up with end_call.';

interface Greeting {
  peers: string[];
  /** The plan from last time; `null` if there is none. */
  plan?: string | null;
  deliver: Deliver;
}

/** Speaks a companion's first words on a call. Rejects if that fails. */
export const sendVoiceGreetingTurn = (
  characterId: string,
  { peers, plan, deliver }: Greeting,
): Promise<SpokenTurn> => {
  const note = callGreetingNote({ peers, plan });
  return speakUp('voice greeting', characterId, { peers, note, deliver });
};

/** Stores a line of a group call that this companion hears but doesn't answer. */
export async function observeVoiceLine(
  characterId: string,
  from: string,
  text: string,
): Promise<void> {
  overhear(characterId, from, text);
  try {
    await withScopedTurn(() => storeRow(characterId, heardRow(from, text)));
  } catch (error) {
    chatLog.warn(`a heard line could not be stored: ${errorName(error)}`);
  }
}

/**
 * Stores how much of a companion's answer the user has heard. `heard` is the last line, or '' if
 * nothing was heard.
 */
export async function noteCutOff(characterId: string, heard: string): Promise<void> {
  const note = heard
    ? `(cutting you off at "${heard.slice(0, QUOTED_CHARS)}", and hearing nothing that you said after it)`
    : '(speaking first, and hearing nothing of what you said last)';
  await trackScopedWrite(appendMessage(characterId, heardRow('player', note))).catch((error) =>
    chatLog.warn(`how far she was heard could not be stored: ${errorName(error)}`),
  );
}

/** Runs a companion's reaction to what another one has said on the call. */
export function sendCompanionVoiceTurn(
  { characterId, speakerName, peers, depth }: CompanionLine,
  show: Show,
): Promise<SpokenTurn> {
  const windDown =
    depth >= WIND_DOWN_DEPTH
      ? ' This back-and-forth has gone on a while, so let it breathe: only add another line if you genuinely have something new, otherwise let it rest by replying with exactly (silence).'
      : '';
  const note = `[System note — not the player speaking: ${speakerName} just said the line above on the call. If there is a live thread worth continuing, react in your own voice in ONE short spoken line, building on it rather than closing it off. If the exchange has genuinely run its course, reply with exactly (silence) and nothing else; it is never spoken, it just ends your turn quietly.${windDown} Do not mention this note.]`;
  const deliver = intoChat(characterId, show);
  return speakUp('companion voice', characterId, { peers, note, deliver }).catch(staySilent);
}

/** Runs a companion's turn after a silence on a call. She may start a subject or stay quiet. */
export async function sendVoiceIdleTurn(
  { characterId, quietSeconds, peers, awaitingAnswer }: Silence,
  show: Show,
): Promise<SpokenTurn> {
  // Stay quiet while the companion is speaking or in a game.
  if (isTurnRunning(characterId) || isPlaying(characterId)) return { messages: [] };
  const seconds = Math.max(1, Math.round(quietSeconds));
  const note = awaitingAnswer
    ? `[System note — not the player speaking: you asked them something and they have not answered for about ${seconds} seconds. You can follow up in one short spoken line: put it a different way, offer an easy option, say it is fine either way, or let it go and move on. Or reply with exactly (silence), which is never spoken and just ends your turn. Keep it light and unbothered. Do not repeat the question as it was, do not press them for an answer, and do not ask if they are still there. ${AFTER_GOODBYE} Do not mention this note.]`
    : `[System note — not the player speaking: the conversation has been quiet for about ${seconds} seconds. You can start a topic in one short spoken line: something you remember about the player, something from earlier in this call, or a genuine question. Or reply with exactly (silence) and let the quiet sit, which is completely fine; it is never spoken, it just ends your turn. Do not greet them again and do not ask if they are still there. ${AFTER_GOODBYE} Do not mention this note.]`;
  const deliver = intoChat(characterId, show);
  return speakUp('voice idle', characterId, { peers, note, deliver }).catch(staySilent);
}

const staySilent = (): SpokenTurn => ({ messages: [] });

/** Runs a turn in which a companion may speak. If another turn replaces it, she says nothing. */
async function speakUp(
  what: string,
  characterId: string,
  occasion: Pick<Occasion, 'peers' | 'note' | 'deliver'>,
): Promise<SpokenTurn> {
  try {
    return await runTurn(characterId, (signal) =>
      speak({ ...occasion, characterId, surface: 'call' }, signal),
    );
  } catch (error) {
    if (isChatAborted(error)) return staySilent();
    chatLog.warn(`${what} turn failed: ${errorName(error)}`);
    throw error;
  }
}

const heardRow = (from: string, text: string): ChatMessage => ({
  id: randomUUID(),
  role: 'user',
  text: !from || from === 'player' ? text : othersLine(from, text),
  ts: Date.now(),
  voice: true,
});
