import { createHash } from 'node:crypto';
import { remember } from '../conversation/tools/remember';
import { CHAT_TIMEOUT_MS } from '../models/deadline';
import { buildGuessTurnBlock } from './prompt';
import {
  linesIn,
  noteFailure,
  pngBlock,
  pngData,
  remembered,
  type Table,
  takeSeat,
  textOf,
  whileSheSits,
} from './table';

const STROKE_TRIGGER = 3;
const TIME_TRIGGER_MS = 10_000;
const GUESS_COOLDOWN_MS = 5000;
/** So long she may be quiet before a picture that stays the same is worth a word. */
const UNCHANGED_NUDGE_MS = 10_000;
const MAX_TOKENS = 200;

interface Watching {
  strokes: number;
  /** Since the last look began. */
  newStrokes: number;
  hasChat: boolean;
  lookedAt: number;
  /** When the last look was over; 0 before the first. */
  doneAt: number;
}

/** When she looks at the page again; null while there is nothing to see and nothing was said. */
export function nextLookAt(watching: Watching): number | null {
  const { strokes, newStrokes, hasChat, lookedAt, doneAt } = watching;
  const earliest = doneAt && doneAt + GUESS_COOLDOWN_MS;
  if (hasChat) return earliest;
  if (strokes === 0) return null;
  return newStrokes >= STROKE_TRIGGER ? earliest : Math.max(earliest, lookedAt + TIME_TRIGGER_MS);
}

/** A companion who watches the player draw, and guesses aloud. */
export class Guesser {
  private newStrokes = 0;
  private lookedAt = Date.now();
  private doneAt = 0;
  private isLooking = false;
  private heard: string[] = [];
  private lastPicture = '';
  private lastLine = '';
  private spokeAt = Date.now();
  private timer: NodeJS.Timeout | undefined;

  constructor(
    private readonly game: Table,
    private readonly turn: AbortSignal,
  ) {
    turn.addEventListener('abort', () => clearTimeout(this.timer));
  }

  noteStroke(): void {
    this.newStrokes++;
    this.plan();
  }

  hear(line: string): void {
    this.heard.push(line);
    this.plan();
  }

  private plan(): void {
    clearTimeout(this.timer);
    if (this.isLooking || this.turn.aborted) return;
    const { newStrokes, lookedAt, doneAt } = this;
    const hasChat = this.heard.length > 0;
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
    const said = this.heard.splice(0);
    try {
      await whileSheSits(characterId, this.turn, (signal) => this.guess(said, signal));
    } catch (error) {
      // The next look answers them.
      this.heard.unshift(...said);
      if (!this.turn.aborted) {
        noteFailure(this.game, 'guess_turn', error);
        this.game.addFailureLine(error);
      }
    }
    this.isLooking = false;
    this.doneAt = Date.now();
    this.plan();
  }

  private async guess(said: string[], signal: AbortSignal): Promise<void> {
    const { game } = this;
    const picture = pngData(await game.snapshot());
    signal.throwIfAborted();
    // Nobody shows her the page just now. What was said still wants an answer.
    if (!picture && said.length === 0) return;
    const digest = picture ? createHash('sha1').update(picture).digest('hex') : this.lastPicture;
    const isUnchanged = digest === this.lastPicture;
    const quiet = Date.now() - this.spokeAt;
    if (isUnchanged && said.length === 0 && quiet < UNCHANGED_NUDGE_MS) return;
    this.lastPicture = digest;

    const seat = await takeSeat(game.characterId);
    const strokes = game.strokes.length;
    const hasPicture = picture !== null;
    const block = buildGuessTurnBlock(game.view(), { said, hasPicture, isUnchanged, strokes });
    const text = { type: 'text' as const, text: `${block}\n\n${seat.now}` };
    const { content } = await seat.llm.call({
      system: seat.system,
      messages: [{ role: 'user', content: picture ? [pngBlock(picture), text] : [text] }],
      tools: [remember.definition],
      maxTokens: MAX_TOKENS,
      timeoutMs: CHAT_TIMEOUT_MS,
      signal,
    });
    signal.throwIfAborted();
    await remembered(game.characterId, content, seat);
    for (const line of await linesIn(textOf(content), seat.style)) {
      if (signal.aborted) return;
      if (line.toLowerCase() === this.lastLine.toLowerCase()) continue;
      this.lastLine = line;
      this.spokeAt = Date.now();
      game.hearGuess('ai', line);
    }
  }
}
