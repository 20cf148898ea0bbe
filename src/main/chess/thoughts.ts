import type { Candidate } from 'tbx-1';
import { candidatesFor } from './engine/engine';

/** What a companion of this strength makes of the game. */
export class Thoughts {
  /** How she feels it stands. */
  stand = '';
  /** The moves that she considered when it was last her turn. */
  candidates: readonly Candidate[] = [];
  private fen = '';

  constructor(private readonly elo: number) {}

  /** Looks at a position in which she is to move. */
  async look(fen: string): Promise<void> {
    if (fen === this.fen) return;
    const { candidates, macro } = await candidatesFor(fen, this.elo);
    Object.assign(this, { fen, candidates, stand: macro.text });
  }

  get names(): string[] {
    return this.candidates.map(({ san }) => san);
  }

  /** What she wanted with a move; empty for one that wasn't on her mind. */
  behind(move: string): string {
    const { sentence = '', line } = this.candidates.find(({ san }) => san === move) ?? {};
    return line ? `${sentence} ${line.sentence}` : sentence;
  }
}
