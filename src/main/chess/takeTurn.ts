import type { SpokenTurn } from '#shared/calls';
import type { ChessResult } from '#shared/chess/state';
import { boardTools } from './boardTools';
import type { Played } from './game';
import { buildChessTurnBlock, type TurnKind, type TurnView } from './prompt';
import { type BoardTurn, type Say, speakAtBoard } from './talk';

/** What the match lets her know and do while she thinks. */
interface Table extends Omit<BoardTurn, 'note' | 'tools'> {
  held(): Played | undefined;
  isDrawOffered(): boolean;
  offerDraw(): void;
}

/** What came of a turn of hers. */
interface Decision {
  said: SpokenTurn;
  /** What she says with her move, once the board shows it. */
  lines: Say[];
  move?: Played;
  /** She gives up, or takes a draw. */
  end?: ChessResult;
}

/** One turn of her model: she talks, and on a move turn decides. */
export async function takeTurn(kind: TurnKind, view: TurnView, table: Table): Promise<Decision> {
  const decided: Pick<Decision, 'move' | 'end'> = {};
  const tools = boardTools({
    isToMove: kind === 'move',
    isInTalk: kind === 'reply' && !view.isPreparing,
    player: view.player,
    read: (text) => view.game.read(text),
    considered: () => view.thoughts.candidates.map(({ san }) => san),
    decided: () => decided.move ?? table.held() ?? null,
    decide: (move) => {
      decided.move = move;
    },
    // Her own move, which takes the offer back, may land while she answers it.
    isDrawOffered: () => view.drawOffer === 'player' || table.isDrawOffered(),
    acceptDraw: () => {
      decided.end = { winner: null, reason: 'draw-agreed' };
    },
    offerDraw: table.offerDraw,
    resign: () => {
      decided.end = { winner: view.playerColor, reason: 'forfeit' };
    },
  });
  const note = buildChessTurnBlock(kind, view);
  const { turn, lines } = await speakAtBoard({ ...table, note, tools });
  return { said: turn, lines, ...decided };
}
