import type { ChatMessage } from '#shared/chatMessage';
import type { DrawRole, DrawStroke } from '#shared/draw/state';
import { getCharacter } from '../companions/characters';
import { runForCompanion } from '../companions/liveWork';
import { loadConfig } from '../config/store';
import { preparePrompt, punctuationOf } from '../conversation/prompt';
import { Reply } from '../conversation/replies';
import { remember } from '../conversation/tools/remember';
import { buildLlmProvider } from '../llm/provider';
import { blockedReply } from '../models/refusal';
import type { ContentBlock, ModelProvider, ModelRequest, TextBlock } from '../models/types';
import { errorName } from '../service/log';
import type { Punctuation } from '../talk/bubble';
import { isStockRefusal } from '../talk/refusesInWords';
import { captureSurfaceErrorClass } from '../telemetry/analytics';
import { surfaceErrorClass } from '../telemetry/errorClass';
import type { DrawnStroke } from './humanize';
import type { DrawView } from './prompt';

// What `Artist`, `Guesser` and `reactToTurn` share: prompts, model calls and their results.

/** The parts of the game that a drawing or guessing companion uses. */
export interface GameContext {
  readonly characterId: string;
  readonly playerName: string;
  readonly word: string;
  readonly strokes: readonly DrawStroke[];
  /** The time left in this turn. */
  readonly msLeft: number;
  view(): DrawView;
  /** Returns the canvas as a data URL, or `null` if no page shows it. */
  snapshot(): Promise<string | null>;
  say(from: DrawRole, line: string): void;
  /** Shows a guess. Returns whether it is right, which ends the turn. */
  checkGuess(who: DrawRole, line: string): boolean;
  /** Replaces a line that gave the word away. */
  addSlipLine(who: DrawRole): void;
  /** Shows why the companion neither draws nor answers. */
  addFailureLine(error: unknown): void;
  addCompanionStroke(stroke: DrawnStroke): void;
  wipe(): void;
  push(): void;
  log(text: string): void;
}

const MAX_LINES = 2;
const FAKE_GAME_LINE = /^\s*(?:\[\s*game\s*\]|[[【]\s*游戏\s*[\]】])/i;
const SILENCE =
  /^[([（]?\s*(?:silence|says nothing|stays? silent|no reply|沉默|无言|不说话|沈黙|無言|침묵|молчание|молчит|тишина|sil[eê]ncio|silenzio)\s*[)\]）]?[.!。！]?$/i;

/** Removes Markdown, which the handwritten bubbles would show as it is. */
const plainLine = (text: string): string =>
  text
    .replace(/^ {0,3}#{1,6}\s+/, '')
    .replace(/^ {0,3}[-+]\s+/, '')
    .replace(/\*|~~|`+/g, '')
    .replace(/(^|[\s([])_{1,2}([^_]+)_{1,2}(?=$|[\s.,!?)\]])/g, '$1$2')
    .replace(/\s+/g, ' ')
    .trim();

export async function chatLinesOf(text: string, style: Punctuation): Promise<string[]> {
  const lines: string[] = [];
  const own = text.split('\n').filter((line) => !FAKE_GAME_LINE.test(line));
  const reply = new Reply(style, async (row: ChatMessage) => void lines.push(plainLine(row.text)));
  await reply.hear(own.join('\n'));
  await reply.end(false);
  return lines
    .filter((line) => line && !FAKE_GAME_LINE.test(line) && !SILENCE.test(line))
    .slice(0, MAX_LINES);
}

interface ModelContext {
  system: TextBlock[];
  /** What changes from call to call. It belongs at the end of a message. */
  now: string;
  llm: ModelProvider;
  style: Punctuation;
}

/** Prepares the companion's prompt and her model. */
export async function prepareModel(characterId: string): Promise<ModelContext> {
  const [character, config, llm] = await Promise.all([
    getCharacter(characterId),
    loadConfig(),
    buildLlmProvider(),
  ]);
  if (!character) throw new Error('character not found');
  const prompt = await preparePrompt(character, config, {
    surface: 'chat',
    peers: [],
    // The game's rules already explain the `remember` tool.
    tools: [],
  });
  const { system, now } = prompt;
  return { system, now, llm, style: punctuationOf(character) };
}

/** Logs a failed call and reports it to analytics. */
export function noteFailure(
  game: GameContext,
  part: 'guess_turn' | 'draw_turn' | 'turn_end',
  error: unknown,
): void {
  game.log(`${part} failed: ${errorName(error)}`);
  const kind = surfaceErrorClass(error);
  if (kind !== 'aborted') captureSurfaceErrorClass('draw', `${part}_${kind}`, game.characterId);
}

/** Runs `work` until the turn ends, the companion is deleted or the profile closes. */
export const runDuringTurn = <T>(
  characterId: string,
  turn: AbortSignal,
  work: (signal: AbortSignal) => Promise<T>,
): Promise<T> =>
  runForCompanion(characterId, 'drawing', ({ signal }) => work(AbortSignal.any([signal, turn])));

export const pngBlock = (data: string): ContentBlock => ({
  type: 'image',
  source: { type: 'base64', media_type: 'image/png', data },
});

/** Returns the base64 data of a data URL, or `null`. */
export const pngData = (url: string | null): string | null =>
  /^data:image\/\w+;base64,(.+)$/s.exec(url ?? '')?.[1] ?? null;

/** Saves what the companion wants to remember. Returns the answers to her tool calls. */
export async function saveMemories(
  characterId: string,
  content: readonly ContentBlock[],
  { llm }: ModelContext,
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

/**
 * Returns what the companion says, and saves what she notes. If she only takes a note of what the
 * player has said, she is asked again.
 */
export async function askForWords(
  characterId: string,
  context: ModelContext,
  request: Pick<ModelRequest, 'messages' | 'maxTokens' | 'timeoutMs'> & { signal: AbortSignal },
  playerLines: readonly string[],
): Promise<string> {
  const { llm, system } = context;
  const { signal } = request;
  let reply = await llm.call({ ...request, system, tools: [remember.definition] });
  signal.throwIfAborted();
  await saveMemories(characterId, reply.content, context);
  if (!reply.text && playerLines.length > 0 && reply.toolUses.length > 0) {
    reply = await llm.call({ ...request, system });
    signal.throwIfAborted();
  }
  assertAnswered(reply.text, playerLines);
  return reply.text;
}

/** Throws if the player waits for an answer, and the model gave none. */
export function assertAnswered(text: string, playerLines: readonly string[]): void {
  if (playerLines.length === 0) return;
  if (isStockRefusal(text)) throw blockedReply();
  if (!text.trim()) throw new Error('the model answered nothing');
}
