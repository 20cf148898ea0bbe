import type { VisionFlag } from '#shared/models';
import type { ToolOutcome } from './tools/outcome';
import type { ChatTool } from './tools/tool';

/** Where she is heard: in the chat, on a call, or in a bubble on the desktop. */
export type Surface = 'chat' | 'call' | 'desktop';

/** What a companion with a room knows of it in one turn. */
export interface Surroundings {
  /** Tells in the prompt where she is. */
  line: string;
  /** What she can do there. */
  tools: ChatTool[];
  /** What she hasn't heard of yet; asking for it uses it up. */
  news: () => string;
  /** What she sees without looking, as the tool of that name would tell it. */
  glance?: (vision: VisionFlag) => Promise<{ tool: string; outcome: ToolOutcome } | null>;
}

type Find = (characterId: string, surface: Surface) => Promise<Surroundings | null>;

let find: Find = async () => null;
let canHaveRooms = async () => false;

/** The rooms hand in how to find hers, and whether this computer can have any. */
export function findSurroundingsWith(how: Find, canHaveAny = async () => false): void {
  find = how;
  canHaveRooms = canHaveAny;
}

/** Null for a companion without a room. Never rejects. */
export const surroundingsOf: Find = (characterId, surface) => find(characterId, surface);

/** Whether companions can live on the desktop here. */
export const areRoomsHere = (): Promise<boolean> => canHaveRooms();
