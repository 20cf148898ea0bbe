import { randomUUID } from 'node:crypto';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { DECLINED_LINE, DECLINED_NOTE } from '#shared/declined';
import type {
  DrawAiStroke,
  DrawChatLine,
  DrawGalleryEntry,
  DrawGameState,
  DrawPhase,
  DrawRole,
  DrawStroke,
} from '#shared/draw/state';
import { FAILURE_LINE } from '#shared/failureLine';
import type { UiLanguage } from '#shared/i18n/languages';
import { isCallActive } from '../calls/registry';
import { translate } from '../conversation/labelTranslator';
import type { KeepLine } from '../conversation/parts';
import { showIn } from '../conversation/show';
import { markDeclined } from '../history/transcript';
import { withDevPatience } from '../models/deadline';
import { isDeclined } from '../models/refusal';
import { trackScopedWrite } from '../profile/barrier';
import { errorName } from '../service/log';
import { messageFor } from '../service/reach';
import { Artist } from './artist';
import type { GameContext } from './gameContext';
import { type GameLine, introLine, revealLine, roundLine, slipLine } from './gameLines';
import { Guesser } from './guesser';
import { type DrawnStroke, onCanvas } from './humanize';
import { findWordMatch, saysWord } from './matching';
import { areWordsForeign, pickWords } from './pickWords';
import type { DrawView, TurnEnd } from './prompt';
import { reactToTurn } from './reaction';

const TURN_MS = withDevPatience(180_000);
/** The length of a second on the turn's clock. */
const SECOND_MS = withDevPatience(1000);
const WORD_CHOICES = 3;
/** The shortest time between two turns. */
const TURN_GAP_MS = 4000;
/** The shortest pause after the companion's remark on a turn. */
const TURN_END_PAUSE_MS = 1800;
const GAME_END_PAUSE_MS = 3400;

export type TurnOutcome = 'guessed' | 'timeout' | 'abandoned' | 'account_switch' | 'app_quit';

interface DrawStart {
  characterId: string;
  rounds: number;
  /** The short first game, in which the companion draws first. */
  isIntro: boolean;
  /** Empty if the user hasn't given a name. */
  playerName: string;
  /** The user's name in the companion's prompts. */
  nameForCompanion: string;
  aiName: string;
  /** The companion's language. */
  language: string | null;
  uiLanguage: UiLanguage;
}

interface Callbacks {
  changed(state: DrawGameState): void;
  drew(stroke: DrawAiStroke): void;
  /** Returns the canvas as the player sees it, or `null` if no page shows it. */
  snapshot(): Promise<string | null>;
  log(text: string): void;
  /** Called before the picture is added to the gallery. */
  turnEnded(outcome: TurnOutcome): void;
  finished(): void;
}

const otherRole = (role: DrawRole): DrawRole => (role === 'ai' ? 'player' : 'ai');

/** A game of drawing and guessing between the user and a companion. */
export class DrawGame implements GameContext {
  readonly id = randomUUID();
  readonly characterId: string;
  readonly scores: Record<DrawRole, number> = { player: 0, ai: 0 };
  readonly gallery: DrawGalleryEntry[] = [];
  readonly chat: DrawChatLine[] = [];
  startedAt = Date.now();
  phase: DrawPhase = 'setup';
  round = 0;
  drawer: DrawRole | null = null;
  word = '';
  strokes: DrawStroke[] = [];
  /** When the choice of a word or the drawing began. */
  turnStartedAt = 0;
  private turnEndsAt = 0;
  private turnKey: string = randomUUID();
  private turn = new AbortController();
  private pool: string[] = [];
  private wordChoices: string[] = [];
  private clearSeq = 0;
  private guesser: Guesser | null = null;
  private artist: Artist | null = null;
  /** Lines that the player wrote after a turn. The companion answers them in the next one, if any. */
  private lateLines: string[] = [];

  constructor(
    readonly start: DrawStart,
    private readonly callbacks: Callbacks,
  ) {
    this.characterId = start.characterId;
  }

  get playerName(): string {
    return this.start.nameForCompanion;
  }

  get msLeft(): number {
    return Math.max(0, this.turnEndsAt - Date.now());
  }

  private get players() {
    // Chinese words need game lines in Chinese.
    const words = this.start.language === 'zh' ? 'zh' : 'en';
    const language = words === 'zh' ? words : this.start.uiLanguage;
    const hasForeignWords = language !== words || areWordsForeign(this.start.language);
    return { ...this.start, language, hasForeignWords };
  }

  private get firstDrawer(): DrawRole {
    return this.start.isIntro ? 'ai' : 'player';
  }

  private get isLastTurn(): boolean {
    return this.drawer !== this.firstDrawer && this.round >= this.start.rounds;
  }

  get state(): DrawGameState {
    const { phase, drawer, word, start } = this;
    const maySeeWord = phase === 'turn-end' || (phase === 'drawing' && drawer === 'player');
    return {
      gameId: this.id,
      characterId: this.characterId,
      phase,
      rounds: start.rounds,
      round: this.round,
      drawer,
      turnKey: this.turnKey,
      word: maySeeWord && word ? word : null,
      wordChoices: phase === 'pick' ? this.wordChoices : [],
      turnEndsAt: phase === 'drawing' ? this.turnEndsAt : null,
      strokes: this.strokes,
      clearSeq: this.clearSeq,
      chat: this.chat,
      scores: this.scores,
      // The gallery is large, so send it only when it is shown.
      gallery: phase === 'gallery' ? this.gallery : [],
      playerName: start.playerName,
      aiName: start.aiName,
      ...(start.isIntro && { intro: true }),
    };
  }

  push(): void {
    this.callbacks.changed(this.state);
  }

  log(text: string): void {
    this.callbacks.log(text);
  }

  snapshot(): Promise<string | null> {
    return this.callbacks.snapshot();
  }

  /** Returns the state for the companion's prompts. */
  view(): DrawView {
    const isOfTurn = ({ at }: DrawChatLine) => at >= this.turnStartedAt;
    return {
      round: this.round,
      rounds: this.start.rounds,
      word: this.word,
      playerName: this.playerName,
      aiName: this.start.aiName,
      hasForeignWords: areWordsForeign(this.start.language),
      gallery: this.gallery,
      turnChat: this.chat.filter(isOfTurn),
      priorChat: this.chat.filter((line) => !isOfTurn(line)),
      secondsLeft: Math.round(this.msLeft / SECOND_MS),
    };
  }

  begin(): void {
    // A round needs three words for the player to choose from, and one for the companion.
    this.pool = pickWords(this.start.rounds * (WORD_CHOICES + 1), this.start.language);
    this.round = 1;
    this.startedAt = Date.now();
    this.log(`game start rounds=${this.start.rounds}`);
    this.beginTurn(this.firstDrawer);
  }

  private beginTurn(drawer: DrawRole): void {
    this.cancelTurnWork();
    Object.assign(this, { drawer, strokes: [], word: '', wordChoices: [] });
    this.turnStartedAt = Date.now();
    if (drawer === 'ai') {
      this.word = this.pool.shift() ?? '';
      this.startDrawing();
      return;
    }
    this.phase = 'pick';
    this.wordChoices = this.pool.splice(0, WORD_CHOICES);
    this.push();
  }

  pickWord(word: string): void {
    if (this.phase !== 'pick' || !this.wordChoices.includes(word)) return;
    this.word = word;
    this.startDrawing();
  }

  private startDrawing(): void {
    const { drawer, round, start, players } = this;
    if (!drawer) return;
    this.phase = 'drawing';
    this.turnStartedAt = Date.now();
    this.turnEndsAt = this.turnStartedAt + TURN_MS;
    this.addSystemLine(roundLine(players, drawer, round, start.rounds));
    const isFirst = this.gallery.length === 0;
    if (start.isIntro && drawer === 'ai' && isFirst) this.addSystemLine(introLine(players));
    this.scheduleInTurn(TURN_MS, () => this.endTurn(false));
    this.log(`turn start round=${round} drawer=${drawer} word="${this.word}"`);
    this.push();
    const { signal } = this.turn;
    if (drawer === 'ai') this.artist = new Artist(this, signal);
    else this.guesser = new Guesser(this, signal);
    for (const line of this.lateLines.splice(0)) (this.artist ?? this.guesser)?.addLine(line);
  }

  /** Runs `work` after `ms`, unless the turn has ended. */
  private scheduleInTurn(ms: number, work: () => void): void {
    const timer = setTimeout(work, ms).unref();
    this.turn.signal.addEventListener('abort', () => clearTimeout(timer));
  }

  /** Cancels everything that still runs for this turn. */
  cancelTurnWork(): void {
    this.turn.abort();
    this.turn = new AbortController();
    this.turnKey = randomUUID();
    this.guesser = null;
    this.artist = null;
  }

  // The page already shows the player's own strokes. Pushing the state back would delay the next
  // one.

  addStroke({ id, points }: DrawStroke): void {
    if (this.phase !== 'drawing' || this.drawer !== 'player') return;
    this.strokes.push({ id: id || randomUUID(), points: points.map(onCanvas) });
    this.guesser?.noteStroke();
  }

  eraseStroke(id: string): void {
    if (this.phase !== 'drawing' || this.drawer !== 'player') return;
    this.strokes = this.strokes.filter((stroke) => stroke.id !== id);
    this.guesser?.scheduleLook();
  }

  /** Adds a stroke of the companion's. The page draws it at the speed of a hand. */
  addCompanionStroke(drawn: DrawnStroke): void {
    this.strokes.push(drawn.stroke);
    // Push the state too, for pages that open later.
    this.push();
    const { characterId, id: gameId, turnKey } = this;
    this.callbacks.drew({ characterId, gameId, turnKey, ...drawn });
  }

  wipe(): void {
    this.strokes = [];
    this.clearSeq++;
    this.push();
  }

  /** Handles a line from the player, wherever it was said. */
  handlePlayerLine(text: string): void {
    // Join the lines: a second one could look like a line of the game.
    const line = text.replace(/\s+/g, ' ').trim();
    if (!line || (this.phase !== 'drawing' && this.phase !== 'turn-end')) return;
    const isDrawing = this.phase === 'drawing';
    if (isDrawing && this.drawer === 'player' && saysWord(line, this.word)) {
      this.addSlipLine('player');
      this.push();
      return;
    }
    if (isDrawing && this.drawer === 'ai') {
      if (!this.checkGuess('player', line)) this.artist?.addLine(line);
      return;
    }
    this.say('player', line);
    this.push();
    if (this.guesser) this.guesser.addLine(line);
    else this.lateLines.push(line);
  }

  /** Shows a guess. Returns whether it is right, which ends the turn. */
  checkGuess(who: DrawRole, line: string): boolean {
    const match = this.phase === 'drawing' ? findWordMatch(line, this.word) : null;
    this.say(who, line, match ? { correct: true, correctRange: match } : {});
    this.push();
    if (match) this.endTurn(true);
    return match !== null;
  }

  /** Handles a line from the companion's chat or a call during the game. */
  async handleChatLine(
    { text }: Pick<ChatLine, 'text'>,
    storeLine: KeepLine,
  ): Promise<ChatTurnResult | null> {
    if (this.phase !== 'drawing' && this.phase !== 'turn-end') return null;
    // The companion answers lines only while somebody draws.
    await storeLine(this.phase === 'drawing' ? { inGame: true } : {});
    this.handlePlayerLine(text);
    return { replies: [], streamed: true };
  }

  say(from: DrawRole, text: string, extra: Partial<DrawChatLine> = {}): void {
    this.chat.push({ id: randomUUID(), from, text, at: Date.now(), ...extra });
    if (from === 'ai') this.speak(text);
  }

  /** Says a line aloud on a call. */
  private speak(text: string): void {
    if (!isCallActive(this.characterId)) return;
    const row = { id: randomUUID(), role: 'companion', text, ts: Date.now(), voice: true } as const;
    showIn(this.characterId)(row, {});
  }

  addSlipLine(who: DrawRole): void {
    this.addSystemLine(slipLine(this.players, who));
  }

  addFailureLine(error: unknown): void {
    const isAwaited = isDeclined(error) && this.forgetDeclined();
    // Show one failure per turn, unless it answers the player.
    const isShown = this.chat.some(({ failed, at }) => failed && at >= this.turnStartedAt);
    if (isShown && !isAwaited) return;
    const text = messageFor(error);
    const modelText = 'You could not be reached for a moment.';
    this.addSystemLine({ text, modelText }, { from: 'ai', failed: true });
    this.push();
    const line = isDeclined(error) ? DECLINED_LINE : FAILURE_LINE;
    void translate(line, this.start.uiLanguage).then((text) => this.speak(text));
  }

  /**
   * Replaces the player's lines that the AI service has declined in later prompts. Returns whether
   * the player waits for an answer to them.
   */
  private forgetDeclined(): boolean {
    const { chat } = this;
    const isOwn = ({ from, system, modelText }: DrawChatLine) =>
      from === 'player' && !system && !modelText;
    const answered = chat.findLastIndex(({ from, system }) => from === 'ai' && !system);
    const unanswered = chat.slice(answered + 1).filter(isOwn);
    // If the companion has answered everything, the service objects to earlier lines.
    const declined = unanswered.length > 0 ? unanswered : chat.filter(isOwn);
    for (const line of declined) line.modelText = DECLINED_NOTE;
    const said = unanswered.map(({ text }) => text).join('\n');
    trackScopedWrite(markDeclined(this.characterId, said)).catch((error) =>
      this.log(`a declined line stays in the chat: ${errorName(error)}`),
    );
    return unanswered.length > 0;
  }

  private addSystemLine(line: GameLine, extra: Partial<DrawChatLine> = {}): void {
    this.chat.push({
      id: randomUUID(),
      from: 'player',
      at: Date.now(),
      system: true,
      ...line,
      ...extra,
    });
  }

  private endTurn(guessed: boolean): void {
    const { drawer, round, word, strokes } = this;
    if (this.phase !== 'drawing' || !drawer) return;
    this.cancelTurnWork();
    const guesser = otherRole(drawer);
    if (guessed) this.scores[guesser]++;
    this.callbacks.turnEnded(guessed ? 'guessed' : 'timeout');
    this.gallery.push({ round, drawer, word, strokes, guessed });
    this.addSystemLine(revealLine(this.players, word, guessed ? guesser : null));
    this.phase = 'turn-end';
    this.log(`turn end round=${round} drawer=${drawer} guessed=${guessed}`);
    this.push();

    const winningLine = guessed ? this.chat.findLast(({ correct }) => correct)?.text : undefined;
    this.react({ drawer, guessed, winningLine, scores: this.scores, isLast: this.isLastTurn });
  }

  /** Lets the companion comment on the finished turn, and goes on after a pause. */
  private react(end: Omit<TurnEnd, 'playerLines'>): void {
    const { isLast } = end;
    const startedAt = Date.now();
    const { signal } = this.turn;
    const playerLines = isLast ? this.lateLines.splice(0) : [];
    void reactToTurn(this, { ...end, playerLines }, signal).then(() => {
      if (signal.aborted) return;
      const minPause = isLast ? GAME_END_PAUSE_MS : TURN_END_PAUSE_MS;
      const pause = Math.max(minPause, TURN_GAP_MS - (Date.now() - startedAt));
      this.scheduleInTurn(pause, () => {
        // No other turn follows in which she could answer.
        if (isLast && this.lateLines.length > 0) this.react(end);
        else this.advance();
      });
    });
  }

  private advance(): void {
    const { drawer } = this;
    if (!drawer) return;
    if (!this.isLastTurn) {
      if (drawer !== this.firstDrawer) this.round++;
      this.beginTurn(otherRole(drawer));
      return;
    }
    this.cancelTurnWork();
    Object.assign(this, { phase: 'gallery', drawer: null, word: '', strokes: [] });
    this.log(`game over ${this.scores.player}-${this.scores.ai}`);
    this.push();
    this.callbacks.finished();
  }
}
