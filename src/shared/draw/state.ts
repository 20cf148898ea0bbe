export const CANVAS_W = 1000;
export const CANVAS_H = 700;

export type DrawRole = 'player' | 'ai';

export interface Point {
  x: number;
  y: number;
}

/** In units of the canvas, from its top left corner. */
export interface DrawStroke {
  id: string;
  points: Point[];
}

export interface DrawChatLine {
  id: string;
  from: DrawRole;
  text: string;
  at: number;
  /** The game says it. */
  system?: true;
  /** She couldn't be reached, and tells why; `text` is the error's message. */
  failed?: true;
  /** What companions read instead of `text`. */
  modelText?: string;
  /** This line won the turn. */
  correct?: true;
  /** Where the word stands in `text`. */
  correctRange?: { start: number; end: number };
}

/** The picture of a turn that is over. */
export interface DrawGalleryEntry {
  round: number;
  drawer: DrawRole;
  word: string;
  strokes: DrawStroke[];
  guessed: boolean;
}

export type DrawPhase = 'setup' | 'pick' | 'drawing' | 'turn-end' | 'gallery';

/** A drawing game between the user and a companion, as the page shows it. */
export interface DrawGameState {
  gameId: string;
  characterId: string;
  phase: DrawPhase;
  rounds: number;
  /** 0 until the game starts. */
  round: number;
  drawer: DrawRole | null;
  turnKey: string;
  /** Null while the user may not see it. */
  word: string | null;
  wordChoices: string[];
  turnEndsAt: number | null;
  strokes: DrawStroke[];
  /** Grows whenever she wipes the canvas. */
  clearSeq: number;
  chat: DrawChatLine[];
  scores: Record<DrawRole, number>;
  gallery: DrawGalleryEntry[];
  /** Empty where nobody has told it. */
  playerName: string;
  aiName: string;
  /** The short first game, in which she shows how it goes. */
  intro?: true;
}

/** A stroke of hers, at the pace of her hand. */
export interface DrawAiStroke {
  characterId: string;
  gameId: string;
  turnKey: string;
  stroke: DrawStroke;
  delayBeforeMs: number;
  durationMs: number;
}

export interface DrawSnapshotRequest {
  characterId: string;
  requestId: string;
}
