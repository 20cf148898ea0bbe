import type { Goal } from '#shared/games/botMessages';
import { PLAYER_TASK_TAG } from '../../main/talk/nextTime';
import { Failure, type Tool } from '../body';

const MAX_GOALS = 5;

/** Returns a goal without the tag of whose it is. */
const wordsOf = (text: string) => text.replace(PLAYER_TASK_TAG, '').trim();

/** Her goals in this game, which are kept for the next session. */
export class Goals {
  constructor(
    private all: readonly Goal[],
    private readonly keep: (goals: Goal[]) => void,
  ) {}

  /** The goals for the prompt; empty without any. */
  get list(): string {
    return this.all.map(({ text }) => text).join('; ');
  }

  readonly tool: Tool = {
    name: 'set_goal',
    kind: 'moment',
    description:
      'Note down something that takes longer than what you are busy with: what the player asked of you, or what you want for yourself. You see your goals in every message, also next time. Write it in a few words, in your own voice. When it is reached or given up, call this again with the same words and over: true.',
    input: {
      goal: { type: 'string' },
      from_player: { type: 'boolean', description: 'The player asked for it.' },
      over: { type: 'boolean' },
    },
    required: ['goal'],
    run: ({ goal, from_player, over }) => {
      const words = wordsOf(String(goal));
      if (!words) throw new Failure('bad_args', 'a goal needs words');
      const text = from_player ? `${PLAYER_TASK_TAG} ${words}` : words;
      const others = this.all.filter((known) => wordsOf(known.text) !== words);
      if (over && others.length === this.all.length) {
        // Don't list the goals: guests may hear of them.
        throw new Failure('target_not_found', 'none of your goals has these words');
      }
      this.all = over ? others : [...others, { at: Date.now(), text }].slice(-MAX_GOALS);
      this.keep([...this.all]);
      return over ? 'taken off your list' : 'noted';
    },
  };
}
