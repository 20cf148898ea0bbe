/** Where a companion and the user spend time together. */
export type SessionSurface = 'game' | 'call' | 'backseat' | 'chat';

/** What the home screen offers a companion and the user to do next. */
export interface HomeNextStep {
  characterId: string;
  /** A plan that the two made, or a goal that she has in a game. */
  source: 'plan' | 'goal';
  text: string;
  /** When it was written down, in milliseconds. */
  at: number;
  surface: SessionSurface | null;
  game: string | null;
}
