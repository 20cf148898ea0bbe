import type { ChatTool } from '../conversation/tools/tool';
import type { ToolOutcome } from '../models/toolOutcome';
import type { MoveNotation } from './game';

/** What the tools can read and do in one turn. */
export interface TurnActions {
  /** The companion must choose her move in this turn. */
  isToMove: boolean;
  /** The companion answers the player, so she may also offer a draw or resign. */
  isReply: boolean;
  parseMove(text: string): MoveNotation | null;
  /** The moves that the companion considers, in standard notation. */
  candidateNames(): readonly string[];
  decided(): MoveNotation | null;
  decide(move: MoveNotation): void;
  isDrawOffered(): boolean;
  acceptDraw(): void;
  offerDraw(): void;
  resign(): void;
  player: string;
}

const NOT_NOW = 'Do not call it again. Reply in text, or say nothing.';
const done = (content: string): ToolOutcome => ({ content, isLast: true });

/**
 * Returns the companion's tools. They are the same every turn, so that providers can cache the
 * prompt.
 */
export const boardTools = (actions: TurnActions): ChatTool[] => [
  {
    definition: {
      name: 'play',
      description:
        'Play your chess move. Only works on the turn that asks you to move; on every other turn the game handles your move by itself and you only talk. Give the move in standard notation (SAN like "Nf3", "exd5", "O-O", or a from-to square pair like "e2e4"). Pick from the candidate moves you are considering; you may try a different legal move if your character truly would, but your candidates already reflect how well you see the board. If the move is illegal you will be told and must try again. If you want to say any table talk, say it BEFORE calling this, in the same turn; staying silent is also fine.',
      input_schema: {
        type: 'object',
        properties: {
          move: { type: 'string', description: 'The move, e.g. "Nf3" or "g1f3".' },
        },
        required: ['move'],
      },
    },
    async run({ move }) {
      const decided = actions.decided();
      if (!actions.isToMove) {
        return decided
          ? `Your move (${decided.san}) is already chosen and lands by itself; play() does nothing on this turn and never will. ${NOT_NOW}`
          : `play() does nothing on this turn and never will: the game asks for your move in a separate turn right after this reply. ${NOT_NOW}`;
      }
      if (decided) return done('You already played your move this turn.');
      const text = String(move ?? '').trim();
      const parsed = actions.parseMove(text);
      if (!parsed) {
        const candidates = actions.candidateNames().join(', ') || 'unknown';
        return `"${text}" is not a legal move for you here. Your candidates: ${candidates}. Call play() again with one of them or another legal move. Do not mention this correction in chat.`;
      }
      actions.decide(parsed);
      return done(
        `You play ${parsed.san}. It will land on the board in a moment; do not call play() again this turn, and do not announce the move in chat.`,
      );
    },
  },
  {
    definition: {
      name: 'propose_draw',
      description:
        'Offer the player a draw, or accept their standing draw offer if they made one. Use it when the position is dead equal or your character would rather split the point. If you are only OFFERING (no standing offer from the player), still play your move this turn.',
      input_schema: { type: 'object', properties: {} },
    },
    async run() {
      if (actions.isDrawOffered()) {
        actions.acceptDraw();
        return done('You accept the draw. The game ends now.');
      }
      if (!actions.isToMove && !actions.isReply) {
        return `The tool "propose_draw" does nothing on this turn and never will. ${NOT_NOW}`;
      }
      actions.offerDraw();
      const then = actions.isToMove ? ' Still play your move now with play().' : '';
      return `Your draw offer is on the table; ${actions.player} will accept or decline it.${then}`;
    },
  },
  {
    definition: {
      name: 'forfeit',
      description:
        'Resign the game. Only when your position is hopeless or your character would genuinely quit. Say your parting line first in the same turn.',
      input_schema: { type: 'object', properties: {} },
    },
    async run() {
      if (!actions.isToMove && !actions.isReply) {
        return `The tool "forfeit" does nothing on this turn and never will. ${NOT_NOW}`;
      }
      actions.resign();
      return done('You resign the game.');
    },
  },
];
