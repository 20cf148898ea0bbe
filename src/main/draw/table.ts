import type { ChatMessage } from '#shared/chatMessage';
import type { DrawRole, DrawStroke } from '#shared/draw/state';
import { getCharacter } from '../companions/characters';
import { runForCompanion } from '../companions/liveWork';
import { loadConfig } from '../config/store';
import { preparePrompt, punctuationOf } from '../conversation/prompt';
import { Reply } from '../conversation/replies';
import { remember } from '../conversation/tools/remember';
import { buildLlmProvider } from '../llm/provider';
import type { ContentBlock, ModelProvider, TextBlock } from '../models/types';
import { errorName } from '../service/log';
import type { Punctuation } from '../talk/bubble';
import { captureSurfaceErrorClass } from '../telemetry/analytics';
import { surfaceErrorClass } from '../telemetry/errorClass';
import type { DrawnStroke } from './humanize';
import type { DrawView } from './prompt';

// How companions are asked in the game, and what becomes of what they answer.

/** The game as she knows it who draws or guesses in it. */
export interface Table {
  readonly characterId: string;
  readonly playerName: string;
  readonly word: string;
  readonly strokes: readonly DrawStroke[];
  /** Of the turn. */
  readonly msLeft: number;
  view(): DrawView;
  /** The page as the player sees it, as a data URL; null where nobody does. */
  snapshot(): Promise<string | null>;
  say(from: DrawRole, line: string): void;
  /** Says a guess aloud; whether it is the word, which ends the turn. */
  hearGuess(who: DrawRole, line: string): boolean;
  /** Adds a line in place of one that gave the word away. */
  addSlipLine(who: DrawRole): void;
  /** Adds a line about why she neither draws nor answers. */
  addFailureLine(error: unknown): void;
  drawHers(stroke: DrawnStroke): void;
  wipe(): void;
  push(): void;
  log(text: string): void;
}

const MAX_LINES = 2;
const FAKE_GAME_LINE = /^\s*(?:\[\s*game\s*\]|[[【]\s*游戏\s*[\]】])/i;
const SILENCE =
  /^[([（]?\s*(?:silence|says nothing|stays? silent|no reply|沉默|无言|不说话|沈黙|無言|침묵)\s*[)\]）]?[.!。！]?$/i;

/** Signs that would show as they are in a handwritten bubble. */
const plainLine = (text: string): string =>
  text
    .replace(/^ {0,3}#{1,6}\s+/, '')
    .replace(/^ {0,3}[-+]\s+/, '')
    .replace(/\*|~~|`+/g, '')
    .replace(/(^|[\s([])_{1,2}([^_]+)_{1,2}(?=$|[\s.,!?)\]])/g, '$1$2')
    .replace(/\s+/g, ' ')
    .trim();

/** The lines that a reply puts into the game's chat. */
export async function linesIn(text: string, style: Punctuation): Promise<string[]> {
  const lines: string[] = [];
  const own = text.split('\n').filter((line) => !FAKE_GAME_LINE.test(line));
  const reply = new Reply(style, async (row: ChatMessage) => void lines.push(plainLine(row.text)));
  await reply.hear(own.join('\n'));
  await reply.end(false);
  return lines
    .filter((line) => line && !FAKE_GAME_LINE.test(line) && !SILENCE.test(line))
    .slice(0, MAX_LINES);
}

interface Seat {
  system: TextBlock[];
  /** What changes from one call to the next, for the end of a message. */
  now: string;
  llm: ModelProvider;
  style: Punctuation;
}

/** Who she is and what she knows, as she sits down to draw or to guess. */
export async function takeSeat(characterId: string): Promise<Seat> {
  const [character, config, llm] = await Promise.all([
    getCharacter(characterId),
    loadConfig(),
    buildLlmProvider(),
  ]);
  if (!character) throw new Error('character not found');
  const prompt = await preparePrompt(character, config, {
    surface: 'chat',
    peers: [],
    // The rules of the game say when to remember.
    tools: [],
  });
  const { system, now } = prompt;
  return { system, now, llm, style: punctuationOf(character) };
}

/** Notes in the console and for analytics that she was kept from her part. */
export function noteFailure(
  game: Table,
  part: 'guess_turn' | 'draw_turn' | 'turn_end',
  error: unknown,
): void {
  game.log(`${part} failed: ${errorName(error)}`);
  const kind = surfaceErrorClass(error);
  if (kind !== 'aborted') captureSurfaceErrorClass('draw', `${part}_${kind}`, game.characterId);
}

/** Runs work of hers that ends with the turn, with her, and with the account. */
export const whileSheSits = <T>(
  characterId: string,
  turn: AbortSignal,
  work: (signal: AbortSignal) => Promise<T>,
): Promise<T> =>
  runForCompanion(characterId, 'drawing', ({ signal }) => work(AbortSignal.any([signal, turn])));

export const pngBlock = (data: string): ContentBlock => ({
  type: 'image',
  source: { type: 'base64', media_type: 'image/png', data },
});

/** The data of a picture that a page has sent; null where there is none. */
export const pngData = (url: string | null): string | null =>
  /^data:image\/\w+;base64,(.+)$/s.exec(url ?? '')?.[1] ?? null;

/** Notes down what she wants to keep; the answers are for her. */
export async function remembered(
  characterId: string,
  content: readonly ContentBlock[],
  { llm }: Seat,
): Promise<Map<string, string>> {
  const answers = new Map<string, string>();
  const turn = {
    characterId,
    signal: new AbortController().signal,
    vision: llm.vision,
    web: () => Promise.reject(new Error('nobody looks anything up while drawing')),
  };
  for (const block of content) {
    if (block.type !== 'tool_use' || block.name !== remember.definition.name) continue;
    const answer = await remember.run(block.input as Record<string, unknown>, turn);
    answers.set(block.id, typeof answer === 'string' ? answer : answer.content);
  }
  return answers;
}

export const textOf = (content: readonly ContentBlock[]): string =>
  content
    .flatMap((block) => (block.type === 'text' ? [block.text] : []))
    .join('\n')
    .trim();
