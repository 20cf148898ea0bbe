import type { ChatMessage } from '#shared/chatMessage';
import { getCharacter } from '../companions/characters';
import { loadConfig } from '../config/store';
import { foldIfDue } from '../history/continuity';
import { buildLlmProvider } from '../llm/provider';
import { ProviderRefusal } from '../llm/refusal';
import { scopedTurnCurrent } from '../profile/barrier';
import { errorName } from '../service/log';
import { answer } from './answer';
import { appendUncachedTail, markLastMessageCached, systemNote } from './messages';
import { preparePrompt, punctuationOf } from './prompt';
import { Reply } from './replies';
import { remember } from './tools/remember';
import { chatLog, isChatAborted, isTurnRunning, runTurn, storeRow } from './turns';

const DESKTOP_LINE_MAX_TOKENS = 120;

const DESKTOP_LINE_NOTES = {
  poke: systemNote(
    "you live on the player's desktop wallpaper, in your room, and they just clicked you there. Say one short line back to them, under fifteen words, in your own voice. It shows as a small speech bubble next to you.",
  ),
  idle: systemNote(
    "you live on the player's desktop wallpaper, in your room, while they use their computer. You can say one short line, under twelve words: a passing thought, something about your room, or something you remember about them. It shows as a small speech bubble next to you and they may not answer. Or reply with exactly (silence), which is never shown and is often the right choice.",
  ),
};

export type DesktopSkip = 'busy' | 'no_room' | 'aborted' | 'silence' | 'rate_limited' | 'error';

interface DesktopLine {
  /** Why she speaks: she was clicked, nobody asked, or for the reason that a note gives. */
  kind: keyof typeof DESKTOP_LINE_NOTES | { note: string };
  /** Shown in her room, or said in the chat of the room's editor. */
  where?: 'desktop' | 'chat';
  onSkip?: (reason: DesktopSkip) => void;
}

interface SpokenLine {
  text: string;
  messages: ChatMessage[];
  /** The face that she puts on for it, if she named one. */
  face: string | null;
}

/** A short line of a companion who lives on the desktop; null when nothing is said. Never rejects. */
export async function sendDesktopLineTurn(
  characterId: string,
  { kind, where = 'desktop', onSkip }: DesktopLine,
): Promise<SpokenLine | null> {
  const skip = (reason: DesktopSkip) => {
    onSkip?.(reason);
    return null;
  };
  if (isTurnRunning(characterId)) return skip('busy');
  try {
    return await runTurn(characterId, async (signal) => {
      const [character, config] = await Promise.all([getCharacter(characterId), loadConfig()]);
      if (!character) return skip('no_room');
      const [llm, prompt] = await Promise.all([
        buildLlmProvider(),
        preparePrompt(character, config, { surface: 'desktop' }),
      ]);
      const { surroundings } = prompt;
      if (!surroundings) return skip('no_room');
      markLastMessageCached(prompt.messages);
      // A note of its own tells her what there is to know of the room.
      const notes =
        typeof kind === 'string' ? [DESKTOP_LINE_NOTES[kind], surroundings.news()] : [kind.note];
      appendUncachedTail(prompt.messages, ...notes, prompt.now);
      const reply = new Reply(
        punctuationOf(character),
        (row) => storeRow(characterId, row),
        where === 'desktop' ? { desktop: true } : {},
      );
      await answer({
        characterId,
        llm,
        prompt,
        reply,
        signal,
        maxTokens: DESKTOP_LINE_MAX_TOKENS,
        tools: [remember],
        maySayNothing: true,
      });
      if (reply.rows.length === 0) return skip('silence');
      if (scopedTurnCurrent()) void foldIfDue(characterId, character.persona.expanded);
      return {
        text: reply.rows.map(({ text }) => text).join(' '),
        messages: reply.rows,
        face: reply.faces?.first ?? null,
      };
    });
  } catch (error) {
    if (isChatAborted(error)) return skip('aborted');
    chatLog.warn(`desktop line failed: ${errorName(error)}`);
    return skip(
      error instanceof ProviderRefusal && error.status === 429 ? 'rate_limited' : 'error',
    );
  }
}
