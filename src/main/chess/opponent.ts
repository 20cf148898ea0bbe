import type { SpokenTurn } from '#shared/calls';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import type { ChessResult, ChessState, Colour } from '#shared/chess/state';
import { isChatAborted } from '../conversation/turns';
import type { SessionLog } from '../games/sessionLog';
import { errorName } from '../service/log';
import { isOutOfReach } from '../service/reach';
import { captureSurfaceError } from '../telemetry/analytics';
import type { DrawOffer } from './drawOffer';
import type { ChessGame, MoveNotation } from './game';
import { HeldMove } from './heldMove';
import type { TurnKind, TurnView } from './prompt';
import { Quiet } from './quiet';
import { takeTurn } from './takeTurn';
import type { Say } from './talk';
import { Thoughts } from './thoughts';
import { TurnQueue } from './turnQueue';

/** The pause before asking the model for a move again. */
const RETRY_MS = 1500;

/** `null` passes the line on to the chat. */
type Answer = ChatTurnResult | null;

interface UnansweredLine {
  line: ChatLine;
  resolve(result: Answer | Promise<Answer>): void;
  reject(error: unknown): void;
}

/** What the user said before this turn. */
type ReplyContext = Partial<Pick<TurnView, 'playerLines' | 'isUnheard'>>;

/** The parts of `Match` that the opponent uses. */
interface Board {
  readonly start: { characterId: string; player: string; playerColor: Colour };
  readonly game: ChessGame;
  readonly draw: DrawOffer;
  readonly log: SessionLog;
  readonly state: ChessState;
  readonly isHerMove: boolean;
  readonly isOver: boolean;
  /** Pushes the state to the page. */
  push(): void;
  /** Plays the companion's move. `considered`: her other candidates. */
  land(uci: string, considered: readonly string[]): void;
  end(result: ChessResult): void;
  abandon(): void;
}

/** The companion's side of a match: when she thinks, moves and speaks. */
export class Opponent {
  readonly counts = { nudges: 0, hasSpoken: false };
  private held: HeldMove | null = null;
  private readonly thoughts: Thoughts;
  /** The idea behind the companion's last move. */
  private intent = '';
  /** How many moves the companion has made since she last spoke. */
  private silentMoves = 0;
  /** Cancels unprompted remarks when the user moves or speaks. */
  private remarkAbort = new AbortController();
  /** The other companions on the user's call. */
  private peers: readonly string[] = [];
  private readonly unanswered: UnansweredLine[] = [];
  private readonly gameOver = new AbortController();
  private resolveLastWords = (_answer: Answer) => {};
  /** What the companion says after the game. It also answers lines that the end interrupted. */
  private readonly lastWords = new Promise<Answer>((resolve) => {
    this.resolveLastWords = resolve;
  });
  private readonly turns = new TurnQueue(
    (kind) => this.runTurn(kind),
    () => this.awaitQuiet(),
  );
  private readonly quiet = new Quiet((kind) => this.turns.add(kind));

  constructor(
    private readonly board: Board,
    elo: number,
  ) {
    this.thoughts = new Thoughts(elo);
  }

  /** The chosen move, once the board is told to show it. */
  get shown(): MoveNotation | null {
    return this.held?.isShown ? this.held.move : null;
  }

  /** Starts the companion's turn. */
  think(): void {
    this.turns.add('move');
  }

  /** Starts the user's turn. */
  wait(): void {
    this.quiet.beginTurn();
    this.awaitQuiet();
  }

  /** Call this when the user moves or speaks. */
  noteUser(): void {
    this.quiet.noteActivity('player');
    this.remarkAbort.abort();
  }

  answer(line: ChatLine): Promise<Answer> {
    this.noteUser();
    this.counts.hasSpoken = true;
    this.peers = line.voicePeers ?? [];
    return new Promise((resolve, reject) => {
      this.unanswered.push({ line, resolve, reject });
      this.turns.add('reply');
    });
  }

  /** Answers the user's draw offer while the companion thinks. */
  answerOffer(): void {
    this.turns.add('reply');
  }

  /** Plays the chosen move after the board has shown it. */
  acknowledge(uci: string): void {
    if (this.shown?.uci === uci) this.commit();
  }

  /** Stops all turns at the end of the game. `mayReact`: `react` follows. */
  leave(mayReact: boolean): void {
    this.drop();
    this.turns.clear();
    this.quiet.stop();
    this.gameOver.abort();
    this.remarkAbort.abort();
    for (const { resolve } of this.unanswered.splice(0)) resolve(this.lastWords);
    if (!mayReact) this.resolveLastWords(null);
  }

  /** Comments on the result. */
  async react(): Promise<void> {
    const turn = await this.runModelTurn('over').catch(() => null);
    this.resolveLastWords(
      turn?.messages.length ? { replies: turn.messages, streamed: true } : null,
    );
  }

  private awaitQuiet(): void {
    const { state, isHerMove, game, start } = this.board;
    if (state.status !== 'active' || isHerMove || this.unanswered.length > 0) this.quiet.stop();
    else this.quiet.schedule(game.movesOf(start.playerColor) === 0);
  }

  private async runTurn(kind: Exclude<TurnKind, 'over'>): Promise<void> {
    const { state, isHerMove, isOver } = this.board;
    if (isOver) return;
    // The companion also answers while the engine loads.
    if (kind === 'reply') await this.reply();
    else if (state.status !== 'active') return;
    else if (kind === 'move') await this.move();
    else if (!isHerMove && this.unanswered.length === 0) await this.speakUnprompted(kind);
  }

  /** Says something unprompted while the user thinks. */
  private async speakUnprompted(kind: 'nudge' | 'idle'): Promise<void> {
    this.quiet.noteRemark(kind);
    if (kind === 'nudge') this.counts.nudges++;
    this.remarkAbort = new AbortController();
    const { signal } = this.remarkAbort;
    await this.runModelTurn(kind).catch((error) => signal.aborted || this.noteFailure(kind, error));
  }

  private async reply(): Promise<void> {
    const { board } = this;
    const answered = this.unanswered.splice(0);
    if (answered.length === 0 && board.draw.from !== 'player') return;
    const answers = answered.at(-1)?.line;
    try {
      // The position may have changed since the last look.
      if (board.isHerMove && !this.held) await this.thoughts.assess(board.game.fen).catch(() => {});
      const playerLines = answered.map(({ line }) => line.text);
      let turn = await this.runModelTurn('reply', { answers, playerLines });
      if (answers && turn.messages.length === 0 && !turn.endCall && !board.isOver) {
        turn = await this.runModelTurn('reply', {
          answers,
          playerLines,
          isUnheard: true,
        });
      }
      const { messages: replies, endCall } = turn;
      for (const { resolve } of answered) {
        resolve({ replies, streamed: true, ...(endCall && { endCall }) });
      }
    } catch (error) {
      this.noteFailure('reply', error);
      // The chat shows the error.
      for (const { resolve, reject } of answered) {
        if (board.isOver) resolve(this.lastWords);
        else if (isChatAborted(error)) resolve({ replies: [] });
        else reject(error);
      }
    }
    if (this.held?.noteReply()) await this.showAndCommit();
  }

  private async move(): Promise<void> {
    const { board } = this;
    if (!board.isHerMove || this.held) return;
    try {
      await this.thoughts.assess(board.game.fen);
      await this.askForMove();
    } catch (error) {
      this.noteFailure('move', error);
    }
    if (board.isOver) return;
    try {
      if (!this.held) await this.fallBack();
    } catch (error) {
      // Without an engine, the companion can't play on.
      board.log.line(`fallback move failed: ${errorName(error)}`);
      board.abandon();
      return;
    }
    await this.show();
  }

  /** Asks the model for a move, and once more after a network failure. */
  private async askForMove(): Promise<void> {
    const { board } = this;
    try {
      await this.runModelTurn('move');
    } catch (error) {
      if (board.isOver || this.held || !isOutOfReach(error)) throw error;
      await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
      if (!board.isOver) await this.runModelTurn('move');
    }
  }

  /** Plays the first candidate if the model chose no move. */
  private async fallBack(lines?: Say[]): Promise<void> {
    const { board, thoughts } = this;
    await thoughts.assess(board.game.fen);
    if (board.isOver) return;
    const [first] = thoughts.candidates;
    if (!first) throw new Error('no candidates');
    board.log.line(`fallback: playing first candidate ${first.san}`);
    this.hold(first, lines);
  }

  private hold({ uci, san }: MoveNotation, lines: Say[] = []): void {
    this.held = new HeldMove({ uci, san }, lines, () => void this.showAndCommit());
    this.board.log.line(`decided ${san} (${uci})`);
  }

  private drop(): void {
    this.held?.drop();
    this.held = null;
  }

  /** Says the lines that belong to the move, then tells the board to show it. */
  private async show(): Promise<void> {
    const { held, board } = this;
    if (!held || held.isShown) return;
    await held.speak();
    if (this.held !== held) return;
    held.isShown = true;
    board.log.line(`presented ${held.move.san}`);
    board.push();
  }

  /** Plays the move even if no board shows it. */
  private async showAndCommit(): Promise<void> {
    await this.show();
    this.commit();
  }

  private commit(): void {
    const move = this.held?.move;
    if (!move) return;
    this.drop();
    this.intent = this.thoughts.ideaBehind(move.san);
    this.silentMoves++;
    this.quiet.noteActivity('her');
    this.board.land(move.uci, this.thoughts.names);
  }

  private noteFailure(kind: TurnKind, error: unknown): void {
    if (this.board.isOver || isChatAborted(error)) return;
    this.board.log.line(`${kind} turn failed: ${errorName(error)}`);
    captureSurfaceError('chess', error, this.board.start.characterId);
  }

  private view({ playerLines = [], isUnheard = false }: ReplyContext): TurnView {
    const { thoughts, intent, silentMoves, board } = this;
    const { game, draw, state } = board;
    const { player, playerColor } = board.start;
    return {
      game,
      player,
      playerColor,
      thoughts,
      intent,
      silentMoves,
      result: state.result,
      drawOffer: draw.from,
      isDrawDeclined: draw.isDeclined,
      isPreparing: state.status === 'preparing',
      quietSeconds: this.quiet.seconds,
      held: this.held?.move.san,
      playerLines,
      isUnheard,
    };
  }

  /** Runs one turn of the companion's model, and applies what she decided. */
  private async runModelTurn(
    kind: TurnKind,
    { answers, ...context }: ReplyContext & { answers?: ChatLine | undefined } = {},
  ): Promise<SpokenTurn> {
    const { board } = this;
    const isUnprompted = kind === 'idle' || kind === 'nudge';
    const turn = takeTurn(kind, this.view(context), {
      characterId: board.start.characterId,
      kind,
      peers: this.peers,
      answers,
      log: board.log,
      signal:
        kind === 'over' ? undefined : (isUnprompted ? this.remarkAbort : this.gameOver).signal,
      onSpoken: () => {
        this.quiet.noteActivity('her');
        this.counts.hasSpoken = true;
        this.silentMoves = 0;
      },
      held: () => this.held?.move,
      isDrawOffered: () => board.draw.from === 'player',
      offerDraw: () => {
        board.draw.from = 'ai';
        board.push();
      },
    });
    if (kind === 'move') board.draw.isDeclined = false;
    const { spoken, lines, move, end } = await turn;
    if (end) {
      // Say the last lines before the game ends.
      for (const say of lines) await say();
      board.end(end);
    } else if (move) {
      this.hold(move, lines);
    } else if (lines.length > 0) {
      await this.fallBack(lines);
    }
    return spoken;
  }
}
