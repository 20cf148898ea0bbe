import type { ChatMessage } from '#shared/chatMessage';
import type { VisionFlag } from '#shared/models';
import type { ToolOutcome } from '../models/toolOutcome';
import type { ChatTool } from './tools/tool';

/** Where she is heard: in the chat, on a call, or in a bubble on the desktop. */
export type Surface = 'chat' | 'call' | 'desktop';

/** What a companion knows in one turn of the place where she is: her room, or a game. */
export interface Surroundings {
  /** Tells in the prompt where she is. In a game, it tells all that she can and can't do as well. */
  line: string;
  /** What she can do there. */
  tools: ChatTool[];
  /** What she hasn't heard of yet; asking for it uses it up. */
  news: () => string;
  /** What she sees without looking, as the tool of that name would tell it. */
  glance?: (vision: VisionFlag) => Promise<{ tool: string; outcome: ToolOutcome } | null>;
  /** A game in the window, beside the chat: `line` has its rules. */
  isBesideChat?: true;
  /** She watches the user's screen: `line` tells when she speaks. */
  isWatching?: true;
  /** How she is to read her notes there. */
  aboutNotes?: string;
  /** What has happened there, to be read among the rows of the chat. */
  events?: readonly ChatMessage[];
}

/** Something that she could begin with the user: what her prompt tells of it, and the tools for it. */
export type Offer = Pick<Surroundings, 'line' | 'tools'>;

let canHaveRooms = async () => false;

/** The rooms hand in whether this computer can have any. */
export function askForRoomsWith(canHaveAny: () => Promise<boolean>): void {
  canHaveRooms = canHaveAny;
}

/** Whether companions can live on the desktop here. */
export const areRoomsHere = (): Promise<boolean> => canHaveRooms();
