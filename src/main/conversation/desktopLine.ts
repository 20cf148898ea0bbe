import { ProviderRefusal } from '../models/refusal';
import { errorName } from '../service/log';
import { intoChat, intoRoom } from './deliver';
import { systemNote } from './messages';
import { surroundingsOf } from './parts';
import { type Occasion, speak } from './speak';
import { remember } from './tools/remember';
import { chatLog, isChatAborted, isTurnRunning, runTurn } from './turns';

const DESKTOP_LINE_MAX_TOKENS = 120;

const OTHERS_MAY_SEE = 'Others may see that screen, so nothing painful or private.';

const DESKTOP_LINE_NOTES = {
  poke: systemNote(
    `you live on the player's desktop wallpaper, in your room, and they just clicked you there. Say one short line back to them, under fifteen words, in your own voice. It shows as a small speech bubble next to you. ${OTHERS_MAY_SEE}`,
  ),
  idle: systemNote(
    `you live on the player's desktop wallpaper, in your room, while they use their computer. You can say one short line, under twelve words: a passing thought, something about your room, or something you remember about them. It shows as a small speech bubble next to you and they may not answer. ${OTHERS_MAY_SEE} Or reply with exactly (silence), which is never shown and is often the right choice.`,
  ),
};

export type DesktopSkip = 'busy' | 'no_room' | 'aborted' | 'silence' | 'rate_limited' | 'error';

interface DesktopLine {
  /** Why she speaks: a click, a quiet moment, or what the note says. */
  kind: keyof typeof DESKTOP_LINE_NOTES | { note: string };
  /** Where the line appears: in her room, or in the chat beside the room's editor. */
  where?: 'desktop' | 'chat';
  onSkip?: (reason: DesktopSkip, error?: unknown) => void;
}

interface SpokenLine {
  text: string;
  /** The expression that she chose for the line. */
  face: string | null;
}

/**
 * Says a short line of a companion on the desktop. Resolves to `null` if she says nothing. Never
 * rejects.
 */
export async function sendDesktopLineTurn(
  characterId: string,
  { kind, where = 'desktop', onSkip }: DesktopLine,
): Promise<SpokenLine | null> {
  const skip = (reason: DesktopSkip, error?: unknown) => {
    onSkip?.(reason, error);
    return null;
  };
  if (isTurnRunning(characterId)) return skip('busy');
  const hasOwnNote = typeof kind !== 'string';
  const occasion: Occasion = {
    characterId,
    surface: 'desktop',
    note: hasOwnNote ? kind.note : DESKTOP_LINE_NOTES[kind],
    noteHasNews: hasOwnNote,
    tools: [remember],
    maxTokens: DESKTOP_LINE_MAX_TOKENS,
    deliver: where === 'desktop' ? intoRoom(characterId) : intoChat(characterId),
  };
  try {
    return await runTurn(characterId, async (signal) => {
      if (!(await surroundingsOf(characterId, 'desktop'))) return skip('no_room');
      const { messages, face = null } = await speak(occasion, signal);
      if (messages.length === 0) return skip('silence');
      return { text: messages.map(({ text }) => text).join(' '), face };
    });
  } catch (error) {
    if (isChatAborted(error)) return skip('aborted');
    chatLog.warn(`desktop line failed: ${errorName(error)}`);
    return skip(
      error instanceof ProviderRefusal && error.status === 429 ? 'rate_limited' : 'error',
      error,
    );
  }
}
