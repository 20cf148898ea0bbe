import { randomUUID } from 'node:crypto';
import type { SpokenTurn } from '#shared/calls';
import type { ChatMessage } from '#shared/chatMessage';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import { type ChessProfile, effectiveElo } from '#shared/chess/profile';
import type { ChessResult, ChessState, Colour } from '#shared/chess/state';
import { CodedError } from '#shared/codedError';
import { isChatAborted } from '../conversation/turns';
import { SessionLog } from '../games/sessionLog';
import type { EndReason } from '../service/endings';
import { errorName } from '../service/log';
import { isOutOfReach } from '../service/reach';
import { captureSurfaceError } from '../telemetry/analytics';
import { DrawOffer } from './drawOffer';
import { ChessGame, type Played } from './game';
import { HeldMove } from './heldMove';
import { colourName, type TurnKind, type TurnView } from './prompt';
import { Quiet } from './quiet';
import { takeTurn } from './takeTurn';
import type { Say } from './talk';
import { Thoughts } from './thoughts';
import { TurnQueue } from './turnQueue';
import { moveRecord } from './words';

/** Before a move that could not be asked for is tried again. */
const RETRY_MS = 1500;

interface Waiting {
  line: ChatLine;
  resolve(result: ChatTurnResult): void;
  reject(error: unknown): void;
}

export interface MatchStart {
  characterId: string;
  player: string;
  playerColor: Colour;
  profile: ChessProfile;
  /** How much she is off her own strength against this user. */
  offset: number;
}

interface Ways {
  changed(state: ChessState): void;
  /** The game is over: `lastWords` has her react to it. `because`: what else than the game ended it. */
  ended(result: ChessResult, lastWords: () => Promise<void>, because?: EndReason): void;
}

/** A game of chess between the user and a companion, with all that she thinks and says at it. */
export class Match {
  readonly game = new ChessGame();
  readonly log: SessionLog;
  readonly elo: number;
  readonly counts = { nudges: 0, hasSpoken: false };
  /** The moves, as she reads them among the rows of the chat. */
  readonly events: ChatMessage[] = [];
  hasBegun = false;
  private status: ChessState['status'] = 'preparing';
  private result: ChessResult | null = null;
  private readonly draw = new DrawOffer();
  private isThinking = false;
  private held: HeldMove | null = null;
  private readonly thoughts: Thoughts;
  /** What she wanted with her last move. */
  private intent = '';
  /** How many moves she has made without a word. */
  private silentMoves = 0;
  /** Ends what she says unasked once the user goes on. */
  private musing = new AbortController();
  /** The other companions on the user's call. */
  private peers: readonly string[] = [];
  private readonly heard: Waiting[] = [];
  private readonly over = new AbortController();
  private readonly turns = new TurnQueue(
    (kind) => this.take(kind),
    () => this.awaitQuiet(),
  );
  private readonly quiet = new Quiet((kind) => this.turns.add(kind));

  constructor(
    readonly start: MatchStart,
    private readonly ways: Ways,
  ) {
    this.elo = effectiveElo(start.profile.elo, start.offset);
    this.thoughts = new Thoughts(this.elo);
    this.log = new SessionLog('chess', start.characterId);
    const { playerColor } = start;
    this.log.line(
      `game start id=${this.game.id.slice(0, 8)} player=${colourName(playerColor)} elo=${this.elo}`,
    );
  }

  get state(): ChessState {
    const { game, held } = this;
    return {
      gameId: game.id,
      characterId: this.start.characterId,
      status: this.status,
      fen: game.fen,
      history: [...game.history],
      playerColor: this.start.playerColor,
      turn: game.turn,
      aiThinking: this.isThinking,
      pendingAiMove: held?.isShown ? held.move : null,
      drawOffer: this.draw.from,
      result: this.result,
      aiElo: this.elo,
    };
  }

  get isOver(): boolean {
    return this.status === 'ended';
  }

  private get hers(): Colour {
    return this.start.playerColor === 'w' ? 'b' : 'w';
  }

  private get isHerMove(): boolean {
    return this.game.turn === this.hers;
  }

  /** Her engine is there. */
  begin(): void {
    if (this.status !== 'preparing') return;
    this.status = 'active';
    this.hasBegun = true;
    this.push();
    this.next();
  }

  play(uci: string): { ok: boolean; error?: string } {
    this.assertActive();
    if (this.isThinking || this.held || this.isHerMove)
      return { ok: false, error: 'not your turn' };
    if (!this.game.play(uci)) return { ok: false, error: 'illegal move' };
    this.record();
    this.noteUser();
    this.draw.playedOn('player');
    this.push();
    this.next();
    return { ok: true };
  }

  /** The board has shown the move that she decided. */
  acknowledge(uci: string): void {
    if (this.held?.isShown && this.held.move.uci === uci) this.commit();
  }

  resign(): void {
    this.assertActive();
    this.end({ winner: this.hers, reason: 'resign' });
  }

  offerDraw(): void {
    this.assertActive();
    if (!this.draw.byPlayer()) return;
    this.push();
    if (this.isHerMove) this.turns.add('reply');
  }

  respondDraw(accept: boolean): void {
    this.assertActive();
    if (!this.draw.answer(accept)) return;
    if (accept) this.end({ winner: null, reason: 'draw-agreed' });
    else this.push();
  }

  /** What the user says at the board; null once the game is over. */
  async hear(line: ChatLine, keep: () => Promise<void>): Promise<ChatTurnResult | null> {
    if (this.isOver) return null;
    await keep();
    if (this.isOver) return null;
    this.noteUser();
    this.counts.hasSpoken = true;
    this.peers = line.voicePeers ?? [];
    return new Promise((resolve, reject) => {
      this.heard.push({ line, resolve, reject });
      this.turns.add('reply');
    });
  }

  /** The user has moved or spoken. */
  private noteUser(): void {
    this.quiet.break('player');
    this.musing.abort();
  }

  /** Takes the board away in the middle of it. */
  abandon(because?: EndReason): void {
    this.end({ winner: null, reason: 'abandoned' }, because);
  }

  private end(result: ChessResult, because?: EndReason): void {
    if (this.isOver) return;
    this.drop();
    Object.assign(this, { status: 'ended', result, isThinking: false });
    this.draw.from = null;
    this.turns.clear();
    this.quiet.stop();
    this.over.abort();
    this.musing.abort();
    for (const { resolve } of this.heard.splice(0)) resolve({ replies: [] });
    this.push();
    const { winner, reason } = result;
    this.log.line(
      `game over: ${winner ? `${colourName(winner)} wins` : 'draw'} (${reason}) plies=${this.game.history.length}`,
    );
    const lastWords = async () => {
      if (reason !== 'abandoned') await this.speakUp('over').catch(() => {});
      this.log.close();
    };
    this.ways.ended(result, lastWords, because);
  }

  private assertActive(): void {
    if (this.status !== 'active') throw new CodedError('CHESS_NOT_ACTIVE', 'no active chess game');
  }

  private push(): void {
    this.ways.changed(this.state);
  }

  /** Goes on with whoever is to move, or ends what the rules have ended. */
  private next(): void {
    const result = this.game.outcome();
    if (result) {
      this.end(result);
    } else if (this.isHerMove) {
      this.isThinking = true;
      this.push();
      this.turns.add('move');
    } else {
      this.quiet.beginTurn();
      this.awaitQuiet();
    }
  }

  private awaitQuiet(): void {
    if (this.status !== 'active' || this.isHerMove || this.heard.length > 0) this.quiet.stop();
    else this.quiet.await(this.game.movesOf(this.start.playerColor) === 0);
  }

  private async take(kind: Exclude<TurnKind, 'over'>): Promise<void> {
    if (this.isOver) return;
    // She can be talked to while the board is laid out.
    if (kind === 'reply') await this.reply();
    else if (this.status !== 'active') return;
    else if (kind === 'move') await this.move();
    else if (!this.isHerMove && this.heard.length === 0) await this.chat(kind);
  }

  /** What she says by herself while the user thinks. */
  private async chat(kind: 'nudge' | 'idle'): Promise<void> {
    this.quiet.noteUnasked(kind);
    if (kind === 'nudge') this.counts.nudges++;
    this.musing = new AbortController();
    const { signal } = this.musing;
    await this.speakUp(kind).catch((error) => signal.aborted || this.noteFailure(kind, error));
  }

  private async reply(): Promise<void> {
    const answered = this.heard.splice(0);
    if (answered.length === 0 && this.draw.from !== 'player') return;
    const answers = answered.at(-1)?.line.id;
    try {
      // What they have just played may have changed everything.
      if (this.isHerMove && !this.held) await this.thoughts.look(this.game.fen).catch(() => {});
      let turn = await this.speakUp('reply', { answers });
      if (answers && turn.messages.length === 0 && !turn.endCall && !this.isOver) {
        turn = await this.speakUp('reply', { answers, isUnheard: true });
      }
      const { messages: replies, endCall } = turn;
      for (const { resolve } of answered) {
        resolve({ replies, streamed: true, ...(endCall && { endCall }) });
      }
    } catch (error) {
      this.noteFailure('reply', error);
      // The chat says why, as it does elsewhere.
      for (const { resolve, reject } of answered) {
        if (this.isOver || isChatAborted(error)) resolve({ replies: [] });
        else reject(error);
      }
    }
    if (this.held?.noteReply()) await this.force();
  }

  private async move(): Promise<void> {
    if (!this.isHerMove || this.held) return;
    try {
      await this.thoughts.look(this.game.fen);
      await this.askForMove();
    } catch (error) {
      if (this.isOver) return;
      this.noteFailure('move', error);
    }
    if (this.isOver) return;
    try {
      if (!this.held) await this.fallBack();
    } catch (error) {
      // She can't play on without her engine.
      this.log.line(`fallback move failed: ${errorName(error)}`);
      this.abandon();
      return;
    }
    await this.show();
  }

  /** A connection that is lost for a moment is worth a second try. */
  private async askForMove(): Promise<void> {
    try {
      await this.speakUp('move');
    } catch (error) {
      if (this.isOver || this.held || !isOutOfReach(error)) throw error;
      await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
      if (!this.isOver) await this.speakUp('move');
    }
  }

  /** The model chose none, so she plays what she likes best. */
  private async fallBack(): Promise<void> {
    await this.thoughts.look(this.game.fen);
    if (this.isOver) return;
    const [first] = this.thoughts.candidates;
    if (!first) throw new Error('no candidates');
    this.log.line(`fallback: playing first candidate ${first.san}`);
    this.hold(first);
  }

  private hold({ uci, san }: Played, lines: Say[] = []): void {
    this.held = new HeldMove({ uci, san }, lines, () => void this.force());
    this.log.line(`decided ${san} (${uci})`);
  }

  private drop(): void {
    this.held?.drop();
    this.held = null;
  }

  /** Says what goes with her move, and has the board show it. */
  private async show(): Promise<void> {
    const { held } = this;
    if (!held || held.isShown) return;
    await held.speak();
    if (this.held !== held) return;
    held.isShown = true;
    this.log.line(`presented ${held.move.san}`);
    this.push();
  }

  /** No board has shown it in time. */
  private async force(): Promise<void> {
    await this.show();
    if (this.held) this.commit();
  }

  private commit(): void {
    const move = this.held?.move;
    this.drop();
    if (!move) return;
    if (this.game.play(move.uci)) {
      this.record();
      this.intent = this.thoughts.behind(move.san);
      this.silentMoves++;
      this.quiet.break('her');
      this.draw.playedOn('ai');
    }
    this.isThinking = false;
    this.push();
    this.next();
  }

  /** Notes the last move where she reads of it. */
  private record(): void {
    const text = moveRecord(this.game.history, this.hers, this.thoughts.names);
    this.events.push({ id: `ply-${randomUUID()}`, role: 'user', text, ts: Date.now() });
    this.log.line(`${text} fen=${this.game.fen}`);
  }

  private noteFailure(kind: TurnKind, error: unknown): void {
    if (this.isOver || isChatAborted(error)) return;
    this.log.line(`${kind} turn failed: ${errorName(error)}`);
    captureSurfaceError('chess', error, this.start.characterId);
  }

  private view(isUnheard: boolean): TurnView {
    const { game, thoughts, intent, silentMoves, draw, result } = this;
    const { player, playerColor } = this.start;
    return {
      ...{ game, player, playerColor, thoughts, intent, silentMoves, result },
      drawOffer: draw.from,
      isDrawDeclined: draw.isDeclined,
      isPreparing: this.status === 'preparing',
      quietSeconds: this.quiet.seconds,
      held: this.held?.move.san,
      isUnheard,
    };
  }

  /** One turn of her model: she talks, and on a move turn decides. */
  private async speakUp(
    kind: TurnKind,
    { answers, isUnheard = false }: { answers?: string | undefined; isUnheard?: boolean } = {},
  ): Promise<SpokenTurn> {
    const isMusing = kind === 'idle' || kind === 'nudge';
    const turn = takeTurn(kind, this.view(isUnheard), {
      characterId: this.start.characterId,
      kind,
      peers: this.peers,
      answers,
      log: this.log,
      signal: kind === 'over' ? undefined : (isMusing ? this.musing : this.over).signal,
      said: () => {
        this.quiet.break('her');
        this.counts.hasSpoken = true;
        this.silentMoves = 0;
      },
      held: () => this.held?.move,
      isDrawOffered: () => this.draw.from === 'player',
      offerDraw: () => {
        this.draw.from = 'ai';
        this.push();
      },
    });
    if (kind === 'move') this.draw.isDeclined = false;
    const { said, lines, move, end } = await turn;
    if (end) {
      // Her parting words come before the end.
      for (const say of lines) await say();
      this.end(end);
    } else if (move) {
      this.hold(move, lines);
    }
    return said;
  }
}
