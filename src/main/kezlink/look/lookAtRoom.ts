import type { VisionFlag } from '#shared/models';
import { isPlainRoom } from '#shared/rooms/state';
import type { ChatTool } from '../../conversation/tools/tool';
import type { ToolOutcome } from '../../models/toolOutcome';
import { errorName, loggerFor } from '../../service/log';
import type { RoomContext } from '../rooms/rooms';
import { pictureOf } from './picture';
import { roomInWords } from './roomInWords';

const logger = loggerFor('kezlink');

const BLIND = 'You cannot see pictures right now, so this list is what you know about it.';
const NO_PICTURE = 'The picture did not load this time, so this list is what you know about it.';
const PICTURE =
  'The picture shows your room right now, without you in it. It came to you, not to the player.';

export async function lookAtRoom(room: RoomContext, vision: VisionFlag): Promise<ToolOutcome> {
  if (isPlainRoom(room.state)) {
    return {
      content:
        "No room yet: you are on a plain background on the player's desktop, with nothing around you. The player can set your room up with you.",
    };
  }
  const words = roomInWords(room);
  if (vision === 'no') return { content: `${words} ${BLIND}` };
  const startedAt = performance.now();
  try {
    const { jpeg, width, height } = await pictureOf(room);
    const durationMs = Math.round(performance.now() - startedAt);
    logger.info(`a look: ${width}x${height}, ${jpeg.length} bytes, ${durationMs}ms`);
    const data = Buffer.from(jpeg).toString('base64');
    return { content: `${words} ${PICTURE}`, picture: { media_type: 'image/jpeg', data } };
  } catch (error) {
    logger.warn(`a look failed: ${errorName(error)}`);
    return { content: `${words} ${NO_PICTURE}` };
  }
}

/** Returns the tool with which the companion looks around her room. */
export const lookTool = (room: () => RoomContext): ChatTool => ({
  definition: {
    name: 'look',
    description:
      "Look around your own room, the place you are in right now. Returns a picture of your room and a list of what is in it. It shows your room only, not the player's screen or their surroundings.",
    input_schema: { type: 'object', properties: {} },
  },
  run: (_, { vision }) => lookAtRoom(room(), vision),
});
