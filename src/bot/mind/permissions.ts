import type { Answered } from '../../main/models/toolResults';
import type { ToolUse } from '../../main/models/types';
import type { Body, Speaker } from '../body';
import { askForPermission, DECIDED_NEXT, decideAgain, notNoted, refusal } from './cues';
import { type Hands, isGoodbye, isNote } from './hands';
import type { PlayersWord } from './playersWord';
import type { Herself } from './prompt';
import type { Talk } from './talk';

type Asker = Talk['asker'];

interface Deps {
  herself: Herself;
  body: Body;
  hands: Hands;
  playersWord: PlayersWord;
}

const namesOf = (uses: readonly ToolUse[]) => uses.map(({ name }) => name).join(', ');

/**
 * The rules for who may ask for what. They protect what is the player's from guests: things, notes
 * and this session.
 */
export class Permissions {
  /** Whether guests have spoken, or companions while guests were there. */
  private hasHeardOthers = false;
  /** Whether she has asked for the player's permission in the app. */
  private awaitsAnswer = false;

  constructor(private readonly deps: Deps) {}

  /** Notes who has said something to her. */
  hear(speaker: Speaker): void {
    if (speaker === 'player') this.awaitsAnswer = false;
    else this.hasHeardOthers = true;
  }

  /** Sorts the tool calls of a reply: which she may use, and which need the player's own word. */
  sort(
    uses: readonly ToolUse[],
    { asker, isForGuests, isDecided }: { asker: Asker; isForGuests: boolean; isDecided: boolean },
  ) {
    const isInfluenced = this.hasHeardOthers && (isForGuests || this.deps.body.hasGuests());
    const mayUseAll = asker !== 'guest' && (isDecided || !isInfluenced);
    const held = mayUseAll ? [] : this.deps.hands.heldIn(uses, asker);
    return {
      held,
      free: uses.filter((use) => !held.includes(use)),
      // If a guest may have caused these calls, check them again when they begin. By then, they may
      // affect the player's things.
      lacksPermission: !mayUseAll && asker !== 'player',
    };
  }

  /** Returns what she is told about a call that was held back. */
  resultOf(use: ToolUse, asker: Asker, isMissedByPlayer: boolean): string {
    if (asker !== 'guest') return DECIDED_NEXT;
    const { player } = this.deps.herself;
    return isNote(use) ? notNoted(player) : refusal(player, isMissedByPlayer);
  }

  /**
   * Returns the task to ask the player in the app for what a guest wants, unless she has done so. If
   * the player is in the game, they can read her question there.
   */
  questionFor(held: readonly ToolUse[], isMissedByPlayer: boolean): string | undefined {
    if (held.every(isNote) || this.awaitsAnswer || !isMissedByPlayer) return undefined;
    this.awaitsAnswer = true;
    return askForPermission(this.deps.herself.player, namesOf(held));
  }

  /** Returns the question whether the player wants these calls, to decide without guests' words. */
  decisionOn(held: readonly ToolUse[]): { news: string[]; cue: string } {
    const { hands, herself, playersWord } = this.deps;
    const cue = decideAgain(herself.player, hands.describe(held), held.some(isGoodbye));
    return { news: [...playersWord.lines], cue };
  }

  /** Notes the decision. Returns what the talk is told that the calls came from. */
  noteDecision(held: readonly ToolUse[], found: readonly Answered[]): string {
    const results = found.map(([, { content }]) => content).join('; ');
    const { herself, playersWord } = this.deps;
    const whyNot = `, since ${herself.player} hasn't clearly asked for it`;
    // Otherwise she would do it again the next time. The results may name what guests wanted.
    playersWord.add(`* ${namesOf(held)}: ${results ? 'begun' : 'not done'}`);
    return `* ${namesOf(held)}: ${results || `not done${held.every(isNote) ? '' : whyNot}`}`;
  }
}
