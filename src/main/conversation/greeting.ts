import type { ChatMessage } from '#shared/chatMessage';
import type { FirstMoment } from '#shared/firstMoment';
import { getCharacter } from '../companions/characters';
import { readRecent } from '../history/transcript';
import { intoChat } from './deliver';
import { firstMomentThought, GUIDE_IS_KNOWN, isGuide } from './firstMoment';
import { speak } from './speak';
import { isChatAborted, isTurnRunning, runTurn } from './turns';

const THOUGHT =
  'You were just summoned by this human. Say something to the human. Ask about them if you are curious, or just say hi if you are not. Stay true to your own character.';

const thoughtNote = (...thoughts: string[]) =>
  `[A thought crosses your mind (not the player speaking; never quote or mention this note): ${thoughts.join(' ')}]`;

const greetings = new Map<string, Promise<ChatMessage[]>>();

/**
 * Sends a companion's first words if the two have never talked. If the user writes first, she
 * answers that instead.
 */
export function sendFirstMeetingTurn(
  characterId: string,
  firstMoment?: FirstMoment,
): Promise<ChatMessage[]> {
  const running = greetings.get(characterId);
  if (running) return running;
  if (isTurnRunning(characterId)) return Promise.resolve([]);
  const greeting = greet(characterId, firstMoment).finally(() => greetings.delete(characterId));
  greetings.set(characterId, greeting);
  return greeting;
}

async function greet(characterId: string, firstMoment?: FirstMoment): Promise<ChatMessage[]> {
  try {
    return await runTurn(characterId, (signal) => firstWords(characterId, signal, firstMoment));
  } catch (error) {
    if (isChatAborted(error)) return [];
    throw error;
  }
}

async function firstWords(
  characterId: string,
  signal: AbortSignal,
  firstMoment?: FirstMoment,
): Promise<ChatMessage[]> {
  const [character, history] = await Promise.all([
    getCharacter(characterId),
    readRecent(characterId, 1),
  ]);
  if (!character || character.last_chatted || history.length > 0) return [];

  const thoughts = [
    THOUGHT,
    ...(isGuide(characterId) ? [GUIDE_IS_KNOWN] : []),
    ...(firstMoment ? [firstMomentThought(firstMoment)] : []),
  ];
  const note = thoughtNote(...thoughts);
  const deliver = intoChat(characterId);
  return (await speak({ characterId, surface: 'chat', note, tools: [], deliver }, signal)).messages;
}
