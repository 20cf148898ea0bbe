export const CANVAS_W = 1000;
export const CANVAS_H = 700;

export type DrawRole = 'player' | 'ai';

export interface Point {
  x: number;
  y: number;
}

/** In canvas units from the top left corner. */
export interface DrawStroke {
  id: string;
  points: Point[];
}

export interface DrawChatLine {
  id: string;
  from: DrawRole;
  text: string;
  at: number;
  /** Whether the line comes from the game itself. */
  system?: true;
  /** Whether the companion couldn't answer. `text` is then the error's message. */
  failed?: true;
  /** What companions read instead of `text`. */
  modelText?: string;
  /** Whether this line won the turn. */
  correct?: true;
  /** The position of the word in `text`. */
  correctRange?: { start: number; end: number };
}

/** The picture of a finished turn. */
export interface DrawGalleryEntry {
  round: number;
  drawer: DrawRole;
  word: string;
  strokes: DrawStroke[];
  guessed: boolean;
}

export type DrawPhase = 'setup' | 'pick' | 'drawing' | 'turn-end' | 'gallery';

export interface DrawGameState {
  gameId: string;
  characterId: string;
  phase: DrawPhase;
  rounds: number;
  /** 0 until the game starts. */
  round: number;
  drawer: DrawRole | null;
  turnKey: string;
  /** `null` while the user may not see it. */
  word: string | null;
  wordChoices: string[];
  turnEndsAt: number | null;
  strokes: DrawStroke[];
  /** Increases each time the companion clears the canvas. */
  clearSeq: number;
  chat: DrawChatLine[];
  scores: Record<DrawRole, number>;
  gallery: DrawGalleryEntry[];
  /** Empty if unknown. */
  playerName: string;
  aiName: string;
  /** Whether this is the short first game, in which the companion explains the rules. */
  intro?: true;
}

/** A stroke of the companion, with its timing. */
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
