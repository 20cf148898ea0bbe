import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { type ChessProfile, effectiveElo } from '#shared/chess/profile';
import type { ChessResult, ChessState, Colour } from '#shared/chess/state';
import { CodedError } from '#shared/codedError';
import { SessionLog } from '../games/sessionLog';
import type { EndReason } from '../service/endings';
import { moveRecord } from './boardInWords';
import { DrawOffer } from './drawOffer';
import { ChessGame } from './game';
import { Opponent } from './opponent';
import { colourName } from './prompt';

interface MatchStart {
  characterId: string;
  player: string;
  playerColor: Colour;
  profile: ChessProfile;
  /** How much stronger or weaker than usual the companion plays against this user. */
  offset: number;
}

interface Callbacks {
  changed(state: ChessState): void;
  /**
   * Called at the end. `lastWords` makes the companion react, and `because` is set for outside
   * reasons.
   */
  ended(result: ChessResult, lastWords: () => Promise<void>, because?: EndReason): void;
}

/** A game of chess between the user and a companion. */
export class Match {
  readonly game = new ChessGame();
  readonly draw = new DrawOffer();
  readonly log: SessionLog;
  readonly elo: number;
  readonly opponent: Opponent;
  /** The moves, as rows for the companion's chat history. */
  readonly events: ChatMessage[] = [];
  hasBegun = false;
  private status: ChessState['status'] = 'preparing';
  private result: ChessResult | null = null;

  constructor(
    readonly start: MatchStart,
    private readonly callbacks: Callbacks,
  ) {
    this.elo = effectiveElo(start.profile.elo, start.offset);
    this.opponent = new Opponent(this, this.elo);
    this.log = new SessionLog('chess', start.characterId);
    const { playerColor } = start;
    this.log.line(
      `game start id=${this.game.id.slice(0, 8)} player=${colourName(playerColor)} elo=${this.elo}`,
    );
  }

  get state(): ChessState {
    const { game, start, status } = this;
    return {
      gameId: game.id,
      characterId: start.characterId,
      status,
      fen: game.fen,
      history: [...game.history],
      playerColor: start.playerColor,
      turn: game.turn,
      aiThinking: status === 'active' && this.isHerMove,
      pendingAiMove: this.opponent.shown,
      drawOffer: this.draw.from,
      result: this.result,
      aiElo: this.elo,
    };
  }

  get isOver(): boolean {
    return this.status === 'ended';
  }

  private get companionColour(): Colour {
    return this.start.playerColor === 'w' ? 'b' : 'w';
  }

  get isHerMove(): boolean {
    return this.game.turn === this.companionColour;
  }

  /** Starts the game once the engine is ready. */
  begin(): void {
    if (this.status !== 'preparing') return;
    this.status = 'active';
    this.hasBegun = true;
    this.continueGame();
  }

  /** Plays the user's move. */
  play(uci: string): { ok: boolean; error?: string } {
    this.assertActive();
    if (this.isHerMove) return { ok: false, error: 'not your turn' };
    if (!this.game.play(uci)) return { ok: false, error: 'illegal move' };
    this.recordMove();
    this.opponent.noteUser();
    this.draw.declineByMove('player');
    this.continueGame();
    return { ok: true };
  }

  /** Plays the companion's move. */
  land(uci: string, considered: readonly string[]): void {
    if (this.game.play(uci)) {
      this.recordMove(considered);
      this.draw.declineByMove('ai');
    }
    this.continueGame();
  }

  resign(): void {
    this.assertActive();
    this.end({ winner: this.companionColour, reason: 'resign' });
  }

  offerDraw(): void {
    this.assertActive();
    if (!this.draw.offerByPlayer()) return;
    this.push();
    if (this.isHerMove) this.opponent.answerOffer();
  }

  respondDraw(accept: boolean): void {
    this.assertActive();
    if (!this.draw.answer(accept)) return;
    if (accept) this.end({ winner: null, reason: 'draw-agreed' });
    else this.push();
  }

  /** Returns the companion's answer to a line of the user's, or `null` once the game is over. */
  async answer(line: ChatLine, storeLine: () => Promise<void>): Promise<ChatTurnResult | null> {
    if (this.isOver) return null;
    await storeLine();
    return this.isOver ? null : this.opponent.answer(line);
  }

  /** Ends the game without a result. */
  abandon(because?: EndReason): void {
    this.end({ winner: null, reason: 'abandoned' }, because);
  }

  end(result: ChessResult, because?: EndReason): void {
    if (this.isOver) return;
    Object.assign(this, { status: 'ended', result });
    this.draw.from = null;
    const mayReact = result.reason !== 'abandoned';
    this.opponent.leave(mayReact);
    this.push();
    const { winner, reason } = result;
    this.log.line(
      `game over: ${winner ? `${colourName(winner)} wins` : 'draw'} (${reason}) plies=${this.game.history.length}`,
    );
    const lastWords = async () => {
      if (mayReact) await this.opponent.react();
      this.log.close();
    };
    this.callbacks.ended(result, lastWords, because);
  }

  push(): void {
    this.callbacks.changed(this.state);
  }

  private assertActive(): void {
    if (this.status !== 'active') throw new CodedError('CHESS_NOT_ACTIVE', 'no active chess game');
  }

  /** Starts the next turn, or ends the game if the rules say so. */
  private continueGame(): void {
    this.push();
    const result = this.game.outcome();
    if (result) this.end(result);
    else if (this.isHerMove) this.opponent.think();
    else this.opponent.wait();
  }

  /** Adds the last move to the chat history and the log. */
  private recordMove(considered: readonly string[] = []): void {
    const text = moveRecord(this.game.history, this.companionColour, considered);
    this.events.push({ id: `ply-${randomUUID()}`, role: 'user', text, ts: Date.now() });
    this.log.line(`${text} fen=${this.game.fen}`);
  }
}
