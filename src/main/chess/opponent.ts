import type { SpokenTurn } from '#shared/calls';
import type { ChatLine, ChatTurnResult } from '#shared/chatTurn';
import type { ChessResult, ChessState, Colour } from '#shared/chess/state';
import { isChatAborted } from '../conversation/turns';
import type { SessionLog } from '../games/sessionLog';
import { errorName } from '../service/log';
import { isOutOfReach } from '../service/reach';
import { captureSurfaceError } from '../telemetry/analytics';
import type { DrawOffer } from './drawOffer';
import type { ChessGame, Played } from './game';
import { HeldMove } from './heldMove';
import type { TurnKind, TurnView } from './prompt';
import { Quiet } from './quiet';
import { takeTurn } from './takeTurn';
import type { Say } from './talk';
import { Thoughts } from './thoughts';
import { TurnQueue } from './turnQueue';

/** Before a move that could not be asked for is tried again. */
const RETRY_MS = 1500;

/** Null leaves the line to the chat. */
type Answer = ChatTurnResult | null;

interface Waiting {
  line: ChatLine;
  resolve(result: Answer | Promise<Answer>): void;
  reject(error: unknown): void;
}

/** What a turn of hers answers. */
type ReplyContext = Partial<Pick<TurnView, 'said' | 'isUnheard'>>;

/** The match that she sits at. */
interface Board {
  readonly start: { characterId: string; player: string; playerColor: Colour };
  readonly game: ChessGame;
  readonly draw: DrawOffer;
  readonly log: SessionLog;
  readonly state: ChessState;
  readonly isHerMove: boolean;
  readonly isOver: boolean;
  /** Tells the page what has changed. */
  push(): void;
  /** Her move counts. `considered`: what else she thought of. */
  land(uci: string, considered: readonly string[]): void;
  end(result: ChessResult): void;
  abandon(): void;
}

/** The companion at the board: when she thinks, what she decides, and what she says. */
export class Opponent {
  readonly counts = { nudges: 0, hasSpoken: false };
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
  private part = (_answer: Answer) => {};
  /** What she says once the game is over, also to lines that it cut short. */
  private readonly parting = new Promise<Answer>((resolve) => {
    this.part = resolve;
  });
  private readonly turns = new TurnQueue(
    (kind) => this.take(kind),
    () => this.awaitQuiet(),
  );
  private readonly quiet = new Quiet((kind) => this.turns.add(kind));

  constructor(
    private readonly board: Board,
    elo: number,
  ) {
    this.thoughts = new Thoughts(elo);
  }

  /** The move that the board is to show now. */
  get shown(): Played | null {
    return this.held?.isShown ? this.held.move : null;
  }

  /** It is her move. */
  think(): void {
    this.turns.add('move');
  }

  /** It is the user's move. */
  wait(): void {
    this.quiet.beginTurn();
    this.awaitQuiet();
  }

  /** The user has moved or spoken. */
  noteUser(): void {
    this.quiet.break('player');
    this.musing.abort();
  }

  hear(line: ChatLine): Promise<Answer> {
    this.noteUser();
    this.counts.hasSpoken = true;
    this.peers = line.voicePeers ?? [];
    return new Promise((resolve, reject) => {
      this.heard.push({ line, resolve, reject });
      this.turns.add('reply');
    });
  }

  /** The user offers a draw while she thinks. */
  hearOffer(): void {
    this.turns.add('reply');
  }

  /** The board has shown the move that she decided. */
  acknowledge(uci: string): void {
    if (this.shown?.uci === uci) this.commit();
  }

  /** The game is over. `mayReact`: she is about to say something of it. */
  leave(mayReact: boolean): void {
    this.drop();
    this.turns.clear();
    this.quiet.stop();
    this.over.abort();
    this.musing.abort();
    for (const { resolve } of this.heard.splice(0)) resolve(this.parting);
    if (!mayReact) this.part(null);
  }

  /** Says something about how it went. */
  async react(): Promise<void> {
    const said = await this.speakUp('over').catch(() => null);
    this.part(said?.messages.length ? { replies: said.messages, streamed: true } : null);
  }

  private awaitQuiet(): void {
    const { state, isHerMove, game, start } = this.board;
    if (state.status !== 'active' || isHerMove || this.heard.length > 0) this.quiet.stop();
    else this.quiet.await(game.movesOf(start.playerColor) === 0);
  }

  private async take(kind: Exclude<TurnKind, 'over'>): Promise<void> {
    const { state, isHerMove, isOver } = this.board;
    if (isOver) return;
    // She can be talked to while the board is laid out.
    if (kind === 'reply') await this.reply();
    else if (state.status !== 'active') return;
    else if (kind === 'move') await this.move();
    else if (!isHerMove && this.heard.length === 0) await this.chat(kind);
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
    const { board } = this;
    const answered = this.heard.splice(0);
    if (answered.length === 0 && board.draw.from !== 'player') return;
    const answers = answered.at(-1)?.line.id;
    try {
      // What they have just played may have changed everything.
      if (board.isHerMove && !this.held) await this.thoughts.look(board.game.fen).catch(() => {});
      const said = answered.map(({ line }) => line.text);
      let turn = await this.speakUp('reply', { answers, said });
      if (answers && turn.messages.length === 0 && !turn.endCall && !board.isOver) {
        turn = await this.speakUp('reply', { answers, said, isUnheard: true });
      }
      const { messages: replies, endCall } = turn;
      for (const { resolve } of answered) {
        resolve({ replies, streamed: true, ...(endCall && { endCall }) });
      }
    } catch (error) {
      this.noteFailure('reply', error);
      // The chat says why, as it does elsewhere.
      for (const { resolve, reject } of answered) {
        if (board.isOver) resolve(this.parting);
        else if (isChatAborted(error)) resolve({ replies: [] });
        else reject(error);
      }
    }
    if (this.held?.noteReply()) await this.force();
  }

  private async move(): Promise<void> {
    const { board } = this;
    if (!board.isHerMove || this.held) return;
    try {
      await this.thoughts.look(board.game.fen);
      await this.askForMove();
    } catch (error) {
      this.noteFailure('move', error);
    }
    if (board.isOver) return;
    try {
      if (!this.held) await this.fallBack();
    } catch (error) {
      // She can't play on without her engine.
      board.log.line(`fallback move failed: ${errorName(error)}`);
      board.abandon();
      return;
    }
    await this.show();
  }

  /** A connection that is lost for a moment is worth a second try. */
  private async askForMove(): Promise<void> {
    const { board } = this;
    try {
      await this.speakUp('move');
    } catch (error) {
      if (board.isOver || this.held || !isOutOfReach(error)) throw error;
      await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
      if (!board.isOver) await this.speakUp('move');
    }
  }

  /** The model chose none, so she plays what she likes best. */
  private async fallBack(): Promise<void> {
    const { board, thoughts } = this;
    await thoughts.look(board.game.fen);
    if (board.isOver) return;
    const [first] = thoughts.candidates;
    if (!first) throw new Error('no candidates');
    board.log.line(`fallback: playing first candidate ${first.san}`);
    this.hold(first);
  }

  private hold({ uci, san }: Played, lines: Say[] = []): void {
    this.held = new HeldMove({ uci, san }, lines, () => void this.force());
    this.board.log.line(`decided ${san} (${uci})`);
  }

  private drop(): void {
    this.held?.drop();
    this.held = null;
  }

  /** Says what goes with her move, and has the board show it. */
  private async show(): Promise<void> {
    const { held, board } = this;
    if (!held || held.isShown) return;
    await held.speak();
    if (this.held !== held) return;
    held.isShown = true;
    board.log.line(`presented ${held.move.san}`);
    board.push();
  }

  /** No board has shown it in time. */
  private async force(): Promise<void> {
    await this.show();
    this.commit();
  }

  private commit(): void {
    const move = this.held?.move;
    if (!move) return;
    this.drop();
    this.intent = this.thoughts.behind(move.san);
    this.silentMoves++;
    this.quiet.break('her');
    this.board.land(move.uci, this.thoughts.names);
  }

  private noteFailure(kind: TurnKind, error: unknown): void {
    if (this.board.isOver || isChatAborted(error)) return;
    this.board.log.line(`${kind} turn failed: ${errorName(error)}`);
    captureSurfaceError('chess', error, this.board.start.characterId);
  }

  private view({ said = [], isUnheard = false }: ReplyContext): TurnView {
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
      said,
      isUnheard,
    };
  }

  /** One turn of her model: she talks, and on a move turn decides. */
  private async speakUp(
    kind: TurnKind,
    { answers, ...heard }: ReplyContext & { answers?: string | undefined } = {},
  ): Promise<SpokenTurn> {
    const { board } = this;
    const isMusing = kind === 'idle' || kind === 'nudge';
    const turn = takeTurn(kind, this.view(heard), {
      characterId: board.start.characterId,
      kind,
      peers: this.peers,
      answers,
      log: board.log,
      signal: kind === 'over' ? undefined : (isMusing ? this.musing : this.over).signal,
      said: () => {
        this.quiet.break('her');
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
    const { said, lines, move, end } = await turn;
    if (end) {
      // Her parting words come before the end.
      for (const say of lines) await say();
      board.end(end);
    } else if (move) {
      this.hold(move, lines);
    }
    return said;
  }
}
