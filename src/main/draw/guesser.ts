import { createHash } from 'node:crypto';
import { CHAT_TIMEOUT_MS } from '../models/deadline';
import { isDeclined } from '../models/refusal';
import {
  askForWords,
  chatLinesOf,
  type GameContext,
  noteFailure,
  pngBlock,
  pngData,
  prepareModel,
  runDuringTurn,
} from './gameContext';
import { buildGuessTurnBlock } from './prompt';

const STROKE_TRIGGER = 3;
const TIME_TRIGGER_MS = 10_000;
const GUESS_COOLDOWN_MS = 5000;
/** If the companion said nothing for this long, she comments even on an unchanged picture. */
const UNCHANGED_NUDGE_MS = 10_000;
const MAX_TOKENS = 200;

interface LookState {
  strokes: number;
  /** New strokes since the last look began. */
  newStrokes: number;
  hasChat: boolean;
  lookedAt: number;
  /** When the last look ended, or 0 before the first. */
  doneAt: number;
}

/** Returns when the companion looks next. `null` while the page is blank and nobody writes. */
export function nextLookAt(state: LookState): number | null {
  const { strokes, newStrokes, hasChat, lookedAt, doneAt } = state;
  const earliest = doneAt && doneAt + GUESS_COOLDOWN_MS;
  if (hasChat) return earliest;
  if (strokes === 0) return null;
  return newStrokes >= STROKE_TRIGGER ? earliest : Math.max(earliest, lookedAt + TIME_TRIGGER_MS);
}

/** The companion while she guesses. */
export class Guesser {
  private newStrokes = 0;
  private lookedAt = Date.now();
  private doneAt = 0;
  private isLooking = false;
  private pendingLines: string[] = [];
  private lastPicture = '';
  private lastLine = '';
  private spokeAt = Date.now();
  private timer: NodeJS.Timeout | undefined;

  constructor(
    private readonly game: GameContext,
    private readonly turn: AbortSignal,
  ) {
    turn.addEventListener('abort', () => clearTimeout(this.timer));
  }

  noteStroke(): void {
    this.newStrokes++;
    this.scheduleLook();
  }

  addLine(line: string): void {
    this.pendingLines.push(line);
    this.scheduleLook();
  }

  /** Plans the next look. Call this if strokes were removed: there may be nothing left to see. */
  scheduleLook(): void {
    clearTimeout(this.timer);
    if (this.isLooking || this.turn.aborted) return;
    const { newStrokes, lookedAt, doneAt } = this;
    const hasChat = this.pendingLines.length > 0;
    const strokes = this.game.strokes.length;
    const at = nextLookAt({ strokes, newStrokes, hasChat, lookedAt, doneAt });
    if (at === null) return;
    this.timer = setTimeout(() => void this.look(), Math.max(0, at - Date.now())).unref();
  }

  private async look(): Promise<void> {
    const { characterId } = this.game;
    this.isLooking = true;
    this.newStrokes = 0;
    this.lookedAt = Date.now();
    const playerLines = this.pendingLines.splice(0);
    try {
      await runDuringTurn(characterId, this.turn, (signal) => this.guess(playerLines, signal));
    } catch (error) {
      // Keep the unanswered lines for the next look.
      if (!isDeclined(error)) this.pendingLines.unshift(...playerLines);
      if (!this.turn.aborted) {
        noteFailure(this.game, 'guess_turn', error);
        this.game.addFailureLine(error);
      }
    }
    this.isLooking = false;
    this.doneAt = Date.now();
    this.scheduleLook();
  }

  private async guess(playerLines: string[], signal: AbortSignal): Promise<void> {
    const { game } = this;
    const picture = pngData(await game.snapshot());
    signal.throwIfAborted();
    // No page shows the canvas now. Only answer what the player said.
    if (!picture && playerLines.length === 0) return;
    const digest = picture ? createHash('sha1').update(picture).digest('hex') : this.lastPicture;
    const isUnchanged = digest === this.lastPicture;
    const quietMs = Date.now() - this.spokeAt;
    if (isUnchanged && playerLines.length === 0 && quietMs < UNCHANGED_NUDGE_MS) return;
    this.lastPicture = digest;

    const context = await prepareModel(game.characterId);
    const strokes = game.strokes.length;
    const hasPicture = picture !== null;
    const block = buildGuessTurnBlock(game.view(), {
      playerLines,
      hasPicture,
      isUnchanged,
      strokes,
    });
    const text = { type: 'text' as const, text: `${block}\n\n${context.now}` };
    const request = {
      messages: [{ role: 'user' as const, content: picture ? [pngBlock(picture), text] : [text] }],
      maxTokens: MAX_TOKENS,
      timeoutMs: CHAT_TIMEOUT_MS,
      signal,
    };
    const words = await askForWords(game.characterId, context, request, playerLines);
    for (const line of await chatLinesOf(words, context.style)) {
      if (signal.aborted) return;
      if (line.toLowerCase() === this.lastLine.toLowerCase()) continue;
      this.lastLine = line;
      this.spokeAt = Date.now();
      game.checkGuess('ai', line);
    }
  }
}
