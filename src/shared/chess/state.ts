/** One side of the board. */
export type Colour = 'w' | 'b';

export type ChessEnd =
  | 'checkmate'
  | 'stalemate'
  | 'draw-repetition'
  | 'draw-material'
  | 'draw-fifty'
  | 'draw-agreed'
  /** The user gave up. */
  | 'resign'
  /** The companion gave up. */
  | 'forfeit'
  | 'abandoned';

export interface ChessResult {
  /** Null for a draw, and for a game that was abandoned. */
  winner: Colour | null;
  reason: ChessEnd;
}

/** A move that was made, and the position after it. */
export interface Ply {
  san: string;
  uci: string;
  fen: string;
}

/** A game of chess between the user and a companion, as the board shows it. */
export interface ChessState {
  gameId: string;
  characterId: string;
  /** "preparing" while her engine isn't there yet. */
  status: 'preparing' | 'active' | 'ended';
  fen: string;
  history: Ply[];
  playerColor: Colour;
  turn: Colour;
  aiThinking: boolean;
  /** What she has decided and shows now; `ackReveal` then makes it count. */
  pendingAiMove: { uci: string; san: string } | null;
  drawOffer: 'player' | 'ai' | null;
  result: ChessResult | null;
  aiElo: number;
}

/** A refused move leaves the state as it was, and `error` says why. */
export interface ChessMoveResult {
  ok: boolean;
  error?: string;
  state: ChessState;
}

/** `pct` is -1 where the engine couldn't be had. */
export interface ChessDownload {
  characterId: string;
  pct: number;
  error?: 'download_failed' | 'engine_failed';
}
