/** One side of the board. */
export type Colour = 'w' | 'b';

export type ChessEnd =
  | 'checkmate'
  | 'stalemate'
  | 'draw-repetition'
  | 'draw-material'
  | 'draw-fifty'
  | 'draw-agreed'
  /** The user resigned. */
  | 'resign'
  /** The companion resigned. */
  | 'forfeit'
  | 'abandoned';

export interface ChessResult {
  /** `null` after a draw or an abandoned game. */
  winner: Colour | null;
  reason: ChessEnd;
}

/** A move, and the position after it. */
export interface Ply {
  san: string;
  uci: string;
  fen: string;
}

export interface ChessState {
  gameId: string;
  characterId: string;
  /** "preparing" while the engine loads. */
  status: 'preparing' | 'active' | 'ended';
  fen: string;
  history: Ply[];
  playerColor: Colour;
  turn: Colour;
  aiThinking: boolean;
  /** The companion's move, while the page animates it. It counts after `ackReveal`. */
  pendingAiMove: { uci: string; san: string } | null;
  drawOffer: 'player' | 'ai' | null;
  result: ChessResult | null;
  aiElo: number;
}

/** If a move is refused, the state is unchanged and `error` has the reason. */
export interface ChessMoveResult {
  ok: boolean;
  error?: string;
  state: ChessState;
}

/** `pct` is -1 if the engine couldn't be loaded. */
export interface ChessDownload {
  characterId: string;
  pct: number;
  error?: 'download_failed' | 'engine_failed';
}
