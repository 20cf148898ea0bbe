import { randomUUID } from 'node:crypto';
import type Anthropic from '@anthropic-ai/sdk';
import { remember } from '../conversation/tools/remember';
import { CHAT_TIMEOUT_MS, withDevPatience } from '../models/deadline';
import { isDeclined } from '../models/refusal';
import type { ContentBlock, ModelMessage } from '../models/types';
import {
  assertAnswered,
  chatLinesOf,
  type GameContext,
  noteFailure,
  pngBlock,
  pngData,
  prepareModel,
  runDuringTurn,
  saveMemories,
} from './gameContext';
import { humanizeStroke } from './humanize';
import { saysWord } from './matching';
import { buildDrawTurnBlock, buildProgressNote, MAX_STROKES, type Restart } from './prompt';

const MAX_MODEL_CALLS = 10;
const MAX_TOKENS = 4000;
const MAX_POINTS = 120;
const INTENT_CHARS = 80;
const MAX_CLEARS = 2;
/** After this many wrong guesses, the game wipes the picture, once in a turn. */
const WRONG_GUESSES = 6;
/** A picture with fewer strokes isn't wiped. */
const WIPE_MIN_STROKES = 4;
const WIPE_MIN_LEFT_MS = withDevPatience(45_000);
/** How often the companion may look at her own picture. */
const SELF_LOOK_MS = 12_000;
const IDLE_MS = 30_000;
/** Short, because the user may be watching an empty page. */
const RETRY_MS = 8000;
const IDLE_MIN_LEFT_MS = withDevPatience(20_000);
const BLANK_NUDGES = 2;
const BLANK_MIN_LEFT_MS = withDevPatience(15_000);

const PEN: Anthropic.Tool = {
  name: 'pen',
  description:
    'Draw one freehand stroke. The pen is down for the whole call and lifts when it ends, so each call is one continuous line; another place needs another call. "smooth" curves through the points, for round or organic shapes; "straight" keeps hard corners, for boxes, roofs and stick limbs. "closed" joins the last point back to the first, for a complete outline. Colour and thickness are not yours to choose: every stroke is black at a single thickness, like a marker.',
  input_schema: {
    type: 'object',
    properties: {
      intent: {
        type: 'string',
        description:
          'What this stroke is, in a few words, like "the head outline" or "left ear". Never shown to the player.',
      },
      points: {
        type: 'array',
        items: {
          type: 'object',
          properties: { x: { type: 'number' }, y: { type: 'number' } },
          required: ['x', 'y'],
        },
        description:
          'The path, in order. Two points make a line, more make a shape; a circle takes eight or more, however small it is. Keep it under 40 points: the stroke is smoothed and humanized afterwards.',
      },
      style: { type: 'string', enum: ['smooth', 'straight'] },
      closed: { type: 'boolean', description: 'Join the last point back to the first.' },
    },
    required: ['intent', 'points', 'style', 'closed'],
  },
};

const CLEAR: Anthropic.Tool = {
  name: 'clear',
  description:
    'Wipe the canvas completely and start again from nothing: everything drawn this turn disappears from their screen. Use it when the picture is not working, not to tidy up. A redraw of the object always starts with clear, never with a second version on top of the first or beside it. A clear is a promise to draw the new version at once, in the same turn, beginning with the very next pen calls.',
  input_schema: {
    type: 'object',
    properties: {
      reason: { type: 'string', description: 'Why, in a few words. Never shown to the player.' },
    },
    required: ['reason'],
  },
};

/** The companion while she draws. */
export class Artist {
  private isRunning = false;
  private isDone = false;
  private pendingLines: string[] = [];
  private wrongGuesses = 0;
  private clears = 0;
  private wasWiped = false;
  private lookedAt = 0;
  private isIdle = false;
  private blankNudges = 0;
  /** The conversation with the model about the current picture. */
  private thread: ModelMessage[] = [];
  private readonly answers = new Map<string, string>();
  private intents: string[] = [];
  private restart: Restart | null = null;
  private resumeTimer: NodeJS.Timeout | undefined;

  constructor(
    private readonly game: GameContext,
    private readonly turn: AbortSignal,
  ) {
    turn.addEventListener('abort', () => clearTimeout(this.resumeTimer));
    void this.draw();
  }

  /** Takes a wrong guess or another line from the player. */
  addLine(line: string): void {
    this.wrongGuesses++;
    this.pendingLines.push(line);
    void this.draw();
  }

  private get shouldContinue(): boolean {
    return this.pendingLines.length > 0 || this.isIdle;
  }

  private async draw(): Promise<void> {
    if (this.isRunning || this.turn.aborted) return;
    this.isRunning = true;
    clearTimeout(this.resumeTimer);
    const { characterId } = this.game;
    let hasFailed = false;
    try {
      await runDuringTurn(characterId, this.turn, async (signal) => {
        for (let calls = 0; calls < MAX_MODEL_CALLS && !signal.aborted; calls++) {
          const isFull = this.game.strokes.length >= MAX_STROKES;
          if ((this.isDone || isFull) && !this.shouldContinue) break;
          await this.callModel(signal);
        }
      });
    } catch (error) {
      hasFailed = true;
      if (isDeclined(error)) this.forgetThread();
      if (!this.turn.aborted) {
        noteFailure(this.game, 'draw_turn', error);
        this.game.addFailureLine(error);
      }
    }
    this.isRunning = false;
    if (this.turn.aborted) return;
    if (this.pendingLines.length > 0 && !hasFailed) void this.draw();
    else this.scheduleResume(hasFailed);
  }

  /** Tries again soon after an error. Otherwise, returns later to improve the picture. */
  private scheduleResume(hasFailed: boolean): void {
    const resume = () => {
      if (this.game.msLeft < IDLE_MIN_LEFT_MS) return;
      this.isIdle = !hasFailed;
      this.isDone = false;
      void this.draw();
    };
    this.resumeTimer = setTimeout(resume, hasFailed ? RETRY_MS : IDLE_MS).unref();
  }

  private async callModel(signal: AbortSignal): Promise<void> {
    const { game } = this;
    const context = await prepareModel(game.characterId);
    signal.throwIfAborted();
    this.wipeForGuesses();
    const playerLines = this.pendingLines.splice(0);
    const isIdle = this.isIdle;
    this.isIdle = false;
    const news =
      this.thread.length === 0
        ? this.openingMessage()
        : await this.progressMessage(playerLines, isIdle, signal);
    this.thread.push({ role: 'user', content: [...news, { type: 'text', text: context.now }] });
    markCached(this.thread);

    const reply = new DrawingReply(this, game, signal);
    const { content } = await context.llm.call({
      system: context.system,
      messages: this.thread,
      tools: [PEN, CLEAR, remember.definition],
      maxTokens: MAX_TOKENS,
      timeoutMs: 2 * CHAT_TIMEOUT_MS,
      signal,
      onContentBlock: (block) => reply.handleBlock(block),
    });
    signal.throwIfAborted();
    // Not every model reports blocks while it writes, so handle the rest here.
    for (const block of content) reply.handleBlock(block);
    // The Messages API rejects a conversation with an empty reply.
    if (content.length > 0) this.thread.push({ role: 'assistant', content });
    for (const [id, answer] of await saveMemories(game.characterId, content, context)) {
      this.answers.set(id, answer);
    }
    const words = reply.texts.join('\n');
    // If she has drawn something, she may answer without words.
    if (words || !reply.hasTools) assertAnswered(words, playerLines);
    await this.say(reply.texts, context.style);
    if (reply.wiped && !reply.hasDrawnSince) {
      game.log('clear with no redraw in the same response: starting afresh');
      this.restartPicture({ intents: reply.wiped });
    } else if (!reply.hasTools) {
      const isBlank = game.strokes.length === 0;
      const isWorthIt = this.blankNudges < BLANK_NUDGES && game.msLeft > BLANK_MIN_LEFT_MS;
      if (isBlank && isWorthIt) {
        this.blankNudges++;
      } else {
        this.isDone = true;
      }
    }
  }

  private async say(texts: readonly string[], style: 'casual' | 'deliberate'): Promise<void> {
    let hasSaidWord = false;
    for (const text of texts) {
      for (const line of await chatLinesOf(text, style)) {
        if (saysWord(line, this.game.word)) hasSaidWord = true;
        else this.game.say('ai', line);
      }
    }
    if (hasSaidWord) this.game.addSlipLine('ai');
    if (texts.length > 0) this.game.push();
  }

  private openingMessage(): ContentBlock[] {
    const { game, restart } = this;
    this.restart = null;
    const strokes = game.strokes.length;
    return [{ type: 'text', text: buildDrawTurnBlock(game.view(), { strokes, restart }) }];
  }

  /** Builds the next message: tool results, new chat lines, and sometimes a picture. */
  private async progressMessage(
    playerLines: readonly string[],
    isIdle: boolean,
    signal: AbortSignal,
  ): Promise<ContentBlock[]> {
    const { game } = this;
    const last = this.thread.at(-1);
    const calls =
      last?.role === 'assistant' && typeof last.content !== 'string' ? last.content : [];
    const results = calls.flatMap((block): ContentBlock[] =>
      block.type === 'tool_use'
        ? [
            {
              type: 'tool_result',
              tool_use_id: block.id,
              content: this.answers.get(block.id) ?? 'drawn',
            },
          ]
        : [],
    );
    this.answers.clear();
    const strokes = game.strokes.length;
    const isLookDue =
      isIdle || (playerLines.length > 0 && Date.now() - this.lookedAt >= SELF_LOOK_MS);
    const picture = strokes > 0 && isLookDue ? pngData(await game.snapshot()) : null;
    signal.throwIfAborted();
    if (picture) this.lookedAt = Date.now();
    const note = buildProgressNote(game.view(), {
      playerLines,
      hasPicture: picture !== null,
      isIdle,
      wasCleared: this.clears > 0,
      strokes,
    });
    return [...results, ...(picture ? [pngBlock(picture)] : []), { type: 'text', text: note }];
  }

  /** Wipes a picture that gets only wrong guesses, so that the companion draws another. */
  private wipeForGuesses(): void {
    const { game, wrongGuesses } = this;
    if (this.wasWiped || wrongGuesses < WRONG_GUESSES || this.clears >= MAX_CLEARS) return;
    if (game.strokes.length < WIPE_MIN_STROKES || game.msLeft <= WIPE_MIN_LEFT_MS) return;
    this.wasWiped = true;
    game.log(`auto-clear after ${wrongGuesses} wrong guesses`);
    this.restartPicture({ wrongGuesses, intents: this.wipe() });
  }

  private forgetThread(): void {
    this.thread = [];
    this.answers.clear();
  }

  private restartPicture(restart: Restart): void {
    this.forgetThread();
    this.isDone = false;
    this.restart = restart;
  }

  /** Empties the page. Returns what the strokes were. */
  private wipe(): string[] {
    const { intents } = this;
    this.intents = [];
    this.clears++;
    this.blankNudges = 0;
    this.wrongGuesses = 0;
    this.game.wipe();
    return intents;
  }

  /** Handles the `clear` tool. Returns what the strokes were, or `null` if it is used up. */
  clear(id: string): string[] | null {
    if (this.clears >= MAX_CLEARS) {
      this.answers.set(id, 'no more wipes left this turn. work with what is on the page.');
      return null;
    }
    const player = this.game.playerName;
    this.answers.set(
      id,
      `canvas wiped. ${player} is now watching a blank page: draw the new picture NOW, in this same turn, and do not stop calling pen until it is on the page.`,
    );
    return this.wipe();
  }

  /** Handles the `pen` tool. Returns whether the stroke is on the page. */
  stroke(id: string, { intent, points, style, closed }: Record<string, unknown>): boolean {
    if (this.game.strokes.length >= MAX_STROKES) return false;
    const path = (Array.isArray(points) ? points : [])
      .filter((point) => typeof point?.x === 'number' && typeof point.y === 'number')
      .slice(0, MAX_POINTS);
    const options = { smooth: style !== 'straight', closed: closed === true };
    const drawn = humanizeStroke(randomUUID(), path, options);
    if (!drawn) {
      this.answers.set(
        id,
        'NOT drawn: "points" must be a list of two or more points, like [{"x": 100, "y": 200}, {"x": 300, "y": 200}]. draw it again.',
      );
      return false;
    }
    if (typeof intent === 'string' && intent.trim()) {
      this.intents.push(intent.trim().slice(0, INTENT_CHARS));
    }
    this.game.addCompanionStroke(drawn);
    return true;
  }
}

/** One reply of the model. Handles each block once, whether it was streamed or not. */
class DrawingReply {
  readonly texts: string[] = [];
  hasTools = false;
  /** What the strokes of a wiped picture were. */
  wiped: string[] | null = null;
  hasDrawnSince = false;
  private readonly handledKeys = new Set<string>();

  constructor(
    private readonly artist: Artist,
    private readonly game: GameContext,
    private readonly signal: AbortSignal,
  ) {}

  handleBlock(block: ContentBlock): void {
    if (this.signal.aborted) return;
    const key = block.type === 'tool_use' ? block.id : JSON.stringify(block);
    if (this.handledKeys.has(key)) return;
    this.handledKeys.add(key);
    if (block.type === 'text') this.texts.push(block.text);
    if (block.type !== 'tool_use') return;
    this.hasTools = true;
    const input = (block.input ?? {}) as Record<string, unknown>;
    if (block.name === PEN.name && this.artist.stroke(block.id, input)) this.hasDrawnSince = true;
    if (block.name !== CLEAR.name) return;
    const wiped = this.artist.clear(block.id);
    if (!wiped) return;
    this.wiped = wiped;
    this.hasDrawnSince = false;
    this.game.push();
  }
}

/** Marks the whole conversation for the provider's cache. */
function markCached(thread: readonly ModelMessage[]): void {
  const blocks = thread.flatMap(({ content }) => (typeof content === 'string' ? [] : content));
  for (const block of blocks) if ('cache_control' in block) delete block.cache_control;
  const last = blocks.at(-1);
  if (last?.type === 'text') last.cache_control = { type: 'ephemeral' };
}
