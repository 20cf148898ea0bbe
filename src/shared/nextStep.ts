/** Where a companion and the user spend time together. */
export type SessionSurface = 'game' | 'call' | 'backseat' | 'chat';

/** Something that the home screen suggests to do next with a companion. */
export interface HomeNextStep {
  characterId: string;
  /** A plan that the two made, or one of the companion's goals in a game. */
  source: 'plan' | 'goal';
  text: string;
  /** When it was written down, in milliseconds. */
  at: number;
  surface: SessionSurface | null;
  game: string | null;
}
