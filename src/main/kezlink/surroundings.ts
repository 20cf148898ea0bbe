import type { Surface, Surroundings } from '../conversation/surroundings';
import { errorName, loggerFor } from '../service/log';
import { decorateTool } from './decorate/tool';
import { lookTool } from './look/lookAtRoom';
import { roomPromptLine } from './look/roomInWords';
import { roomSource } from './rooms/rooms';
import { glance } from './together/glance';
import { missedNote, togetherNote } from './together/notes';
import { togetherFor } from './together/session';

const logger = loggerFor('kezlink');

/** Returns the notes and tools for her room that a companion on the desktop gets in a turn. */
export async function surroundingsIn(
  characterId: string,
  surface: Surface,
): Promise<Surroundings | null> {
  const saved = await roomSource.getRoom(characterId).catch((error) => {
    logger.warn(`her room could not be read: ${errorName(error)}`);
    return null;
  });
  if (!saved) return null;
  const session = togetherFor(characterId);
  const room = session?.live ?? saved;
  const onCall = surface === 'call';
  const look = lookTool(() => togetherFor(characterId)?.live ?? saved);
  const alone: Surroundings = {
    line: roomPromptLine(room, { includeTime: !onCall }),
    tools: [look],
    news: () => missedNote(characterId, room),
  };
  if (!session || surface === 'desktop') return alone;
  return {
    ...alone,
    tools: [look, decorateTool(session, surface)],
    news: () => [alone.news(), togetherNote(session, { onCall })].filter(Boolean).join('\n'),
    ...(onCall && {
      glance: async (vision) => {
        const outcome = await glance(session, vision);
        return outcome && { tool: look.definition.name, outcome };
      },
    }),
  };
}
