import type { ChatMessage } from '#shared/chatMessage';
import type { VisionFlag } from '#shared/models';
import type { ToolOutcome } from '../models/toolOutcome';
import type { ChatTool } from './tools/tool';

/** Where the companion speaks: in the chat, on a call, or in a bubble on the desktop. */
export type Surface = 'chat' | 'call' | 'desktop';

/** What a companion knows in one turn about the place where she is: her room, or a game. */
export interface Surroundings {
  /** Describes the place for the prompt. In a game, it also says what she can and can't do. */
  line: string;
  /** What she can do there. */
  tools: ChatTool[];
  /** Returns what she hasn't been told yet. Each call returns only newer things. */
  news: () => string;
  /** Returns what she sees without looking, as the result of the named tool. */
  glance?: (vision: VisionFlag) => Promise<{ tool: string; outcome: ToolOutcome } | null>;
  /** Whether it is a game in the window, beside the chat. `line` then has its rules. */
  isBesideChat?: true;
  /** Whether she watches the user's screen. `line` then says when to speak. */
  isWatching?: true;
  /** How to read her notes there. */
  aboutNotes?: string;
  /** What has happened there, to be sorted into the rows of the chat. */
  events?: readonly ChatMessage[];
}

/** Something that the two could begin: its description for the prompt, and the tools for it. */
export type Offer = Pick<Surroundings, 'line' | 'tools'>;

let canHaveRooms = async () => false;

/** Sets the function that tells whether this computer supports rooms. */
export function setRoomSupportCheck(canHaveAny: () => Promise<boolean>): void {
  canHaveRooms = canHaveAny;
}

/** Whether companions can live on this desktop. */
export const supportsRooms = (): Promise<boolean> => canHaveRooms();
