import type { SpokenTurn } from '#shared/calls';
import type { ChessResult } from '#shared/chess/state';
import { boardTools } from './boardTools';
import type { MoveNotation } from './game';
import { buildChessTurnBlock, type TurnKind, type TurnView } from './prompt';
import { type BoardTurn, type Say, speakAtBoard } from './talk';

/** The parts of the match that a turn needs. */
interface TurnDeps extends Omit<BoardTurn, 'note' | 'tools' | 'isUnheard'> {
  held(): MoveNotation | undefined;
  isDrawOffered(): boolean;
  offerDraw(): void;
}

/** What the companion said and decided in a turn. */
interface Decision {
  spoken: SpokenTurn;
  /** Lines to say once the board shows the move. */
  lines: Say[];
  move?: MoveNotation;
  /** Set if the companion resigns or accepts a draw. */
  end?: ChessResult;
}

/** Runs one turn of the companion's model, with the tools for the board. */
export async function takeTurn(kind: TurnKind, view: TurnView, deps: TurnDeps): Promise<Decision> {
  const decided: Pick<Decision, 'move' | 'end'> = {};
  const tools = boardTools({
    isToMove: kind === 'move',
    isReply: kind === 'reply' && !view.isPreparing,
    player: view.player,
    parseMove: (text) => view.game.parseMove(text),
    candidateNames: () => view.thoughts.candidates.map(({ san }) => san),
    decided: () => decided.move ?? deps.held() ?? null,
    decide: (move) => {
      decided.move = move;
    },
    // The companion's own move may have withdrawn an offer that she still answers.
    isDrawOffered: () => view.drawOffer === 'player' || deps.isDrawOffered(),
    acceptDraw: () => {
      decided.end = { winner: null, reason: 'draw-agreed' };
    },
    offerDraw: deps.offerDraw,
    resign: () => {
      decided.end = { winner: view.playerColor, reason: 'forfeit' };
    },
  });
  const note = buildChessTurnBlock(kind, view);
  const { turn, lines } = await speakAtBoard({ ...deps, note, tools, isUnheard: view.isUnheard });
  return { spoken: turn, lines, ...decided };
}
