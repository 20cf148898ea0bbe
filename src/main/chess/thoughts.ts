import type { Candidate } from 'tbx-1';
import { candidatesFor } from './engine/engine';

/** What a companion of this strength thinks about the game. */
export class Thoughts {
  /** The companion's impression of the position. */
  stand = '';
  /** The moves that the companion considered in her last turn. */
  candidates: readonly Candidate[] = [];
  private fen = '';

  constructor(private readonly elo: number) {}

  /** Assesses a position in which the companion is to move. */
  async assess(fen: string): Promise<void> {
    if (fen === this.fen) return;
    const { candidates, macro } = await candidatesFor(fen, this.elo);
    Object.assign(this, { fen, candidates, stand: macro.text });
  }

  get names(): string[] {
    return this.candidates.map(({ san }) => san);
  }

  /** Returns the idea behind a move, or an empty text if it wasn't a candidate. */
  ideaBehind(move: string): string {
    const { sentence = '', line } = this.candidates.find(({ san }) => san === move) ?? {};
    return line ? `${sentence} ${line.sentence}` : sentence;
  }
}
