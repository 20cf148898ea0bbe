import type { Answered } from '../../main/models/toolResults';
import type { ToolDefinition, ToolUse } from '../../main/models/types';
import { loggerFor } from '../../main/service/log';
import { needsPermission } from '../allowed';
import type { Tool } from '../body';
import { plainName } from '../guests';
import { Agenda, attempt, type Deed, labelIn, labelOf, type Outcome } from './agenda';
import type { Talk } from './talk';

const log = loggerFor('hands');

/** A call that failed this often is refused until somebody speaks to her. */
const MAX_FAILURES = 2;

/** The input that lets a deed interrupt the current one. */
const FIRST = {
  type: 'boolean',
  description:
    'Now, before what you are busy with, which goes on afterwards: for what takes a moment, such as handing over what you have.',
};

interface Deps {
  tools: readonly Tool[];
  /** Whether the player has told her to wait where she is. */
  isWaiting: () => boolean;
  doing: (deed: Deed | undefined) => void;
  /** Is called after every tool call. */
  used: (name: string, outcome: Outcome, ms: number) => void;
  /** Is called after a deed that took a while. */
  ended: (deed: Deed, outcome: Outcome, ms: number) => void;
}

/** Whether a call only writes something down. Nothing depends on it, and nobody waits for it. */
export const isNote = ({ name }: ToolUse): boolean => name === 'remember' || name === 'set_goal';

/** Whether a call ends her game or a call with the player. She says goodbye before it. */
export const isGoodbye = ({ name }: ToolUse): boolean =>
  name === 'quit_game' || name === 'end_call';

/** Runs the tool calls of her replies. */
export class Hands {
  readonly definitions: ToolDefinition[];
  private readonly agenda: Agenda;
  private readonly failures = new Map<string, number>();
  private replies = 0;
  /** How often she was told to stop. */
  stops = 0;
  private readonly tools: readonly Tool[];

  constructor(private readonly deps: Deps) {
    this.tools = [...deps.tools, this.dropPlans];
    this.definitions = this.tools.map(({ name, description, input = {}, required, kind }) => ({
      name,
      description,
      input_schema: {
        type: 'object',
        properties: kind === 'deed' ? { ...input, first: FIRST } : input,
        required,
      },
    }));
    this.agenda = new Agenda({
      doing: deps.doing,
      ended: (deed, { ms, isKnown, ...outcome }) => {
        this.note(deed, outcome, ms);
        if (!isKnown) deps.ended(deed, outcome, ms);
      },
    });
  }

  get doing(): Deed | undefined {
    return this.agenda.doing;
  }

  get isFree(): boolean {
    return this.agenda.isDone;
  }

  /** Her current deed and those after it. */
  private get planned(): readonly Deed[] {
    const { doing, next } = this.agenda;
    return [...(doing ? [doing] : []), ...next];
  }

  /** Returns her current and planned deeds, for this talk's prompt. */
  plansIn(talk: Talk): string {
    const { doing, next } = this.agenda;
    const later = next.map((deed) => labelIn(talk, deed)).join('; ');
    if (!doing) return later && `You are about to go on with: ${later}.`;
    return `You are busy with: ${labelIn(talk, doing)}.${later && ` After that: ${later}.`}`;
  }

  /**
   * Returns the calls that only the player may ask for, and those that may depend on them. If the
   * player has just spoken, she stops at once.
   */
  heldIn(uses: readonly ToolUse[], asker: Talk['asker']): ToolUse[] {
    // Where the player told her to wait, nobody else calls her away, even for what is harmless.
    const mustStay = asker !== 'player' && this.deps.isWaiting();
    const isDeed = ({ name }: ToolUse) =>
      this.tools.find((tool) => tool.name === name)?.kind === 'deed';
    /** Whether other deeds for the player come before this call. */
    const followsOthers = (i: number) =>
      this.planned.some(({ isForPlayer }) => isForPlayer) || uses.slice(0, i).some(isDeed);
    const needing = uses.filter(({ name, input }, i) => {
      const tool = this.tools.find((tool) => tool.name === name);
      if (!tool) return false;
      // Ask for the player's word: she may be giving away what she is about to get for them.
      if (asker !== 'guest' && tool.isForOthers?.(input) && followsOthers(i)) return true;
      if (tool === this.dropPlans) return asker !== 'player' && needsPermission({ tool, input });
      return (mustStay && tool.kind !== 'question') || needsPermission({ tool, input });
    });
    const first = needing.find((use) => !isNote(use));
    const later = first ? uses.slice(uses.indexOf(first)) : [];
    return uses.filter((use) => needing.includes(use) || later.includes(use));
  }

  /**
   * Describes calls for a decision. Leaves out the input of all but deeds, such as the text of a note:
   * guests may have dictated it.
   */
  describe(uses: readonly ToolUse[]): string {
    const describeUse = ({ name, input }: ToolUse) => {
      const tool = this.tools.find((tool) => tool.name === name);
      return tool?.kind === 'deed' ? plainName(labelOf({ tool, input })) : name;
    };
    return uses.map(describeUse).join(', ');
  }

  /** Runs the tool calls of a reply. Slow ones report to `talk` later. Never rejects. */
  async use(
    uses: readonly ToolUse[],
    signal: AbortSignal,
    order: Pick<Deed, 'talk' | 'lacksPermission' | 'isForPlayer' | 'isAwaited'>,
  ) {
    const { lacksPermission } = order;
    const reply = ++this.replies;
    const { stops } = this;
    const results: Answered[] = [];
    let failed: string | undefined;
    let isAsking = false;
    /** Set by the first deed: what follows an urgent walk is urgent too. */
    let isUrgent: boolean | undefined;
    for (const { id, name, input } of uses) {
      const tool = this.tools.find((tool) => tool.name === name);
      // A later deed of a reply may need the result of an earlier one.
      const isQuick = isUrgent === undefined && tool?.isQuick?.(input, this.planned) === true;
      if (tool?.kind === 'deed') isUrgent ??= tool.isUrgent === true;
      // A guest's wish waits until she has done the player's.
      const mayBeFirst = isUrgent || !lacksPermission || this.doing?.lacksPermission === true;
      const { first = isUrgent || isQuick, ...rest } = input;
      const deed = tool && { ...order, tool, input: rest, reply };
      const isStopped = this.stops !== stops;
      const obstacle = isStopped ? 'you were told to stop' : failed && `${failed} failed`;
      const outcome: Outcome = obstacle
        ? { text: `not begun, since ${obstacle}` }
        : deed
          ? await this.try(deed, first === true && mayBeFirst, signal)
          : { text: `there is no tool "${name}"`, failed: 'bad_args' };
      if (outcome.failed) failed ??= name;
      const isNews = outcome.isOver && tool?.informs?.(input);
      isAsking ||= Boolean(outcome.failed) || tool?.kind === 'question' || Boolean(isNews);
      const content = outcome.failed ? `failed: ${outcome.text}` : outcome.text;
      results.push([id, { content, picture: outcome.picture }]);
    }
    return { results, isAsking };
  }

  /** Drops all deeds, and returns them. Replies whose calls have begun start no more of them. */
  stop(): readonly Deed[] {
    this.stops++;
    return this.agenda.clear();
  }

  private readonly dropPlans: Tool = {
    name: 'drop_plans',
    kind: 'moment',
    // Guests can take back what they have asked for.
    needsPermission: () =>
      [this.agenda.doing, ...this.agenda.next].some((deed) => deed && !deed.lacksPermission),
    description:
      'Stop what you are busy with, and forget all that was to come after it: when the player no longer wants it, or wants you elsewhere at once.',
    run: () => (this.agenda.clear().length > 0 ? 'you left all that' : 'you had no plans'),
  };

  /** Pauses her deeds until `resume`. */
  hold = () => this.agenda.hold();
  resume = () => this.agenda.resume();

  /** Allows calls again that failed before. */
  resetFailures(): void {
    this.failures.clear();
  }

  private async try(deed: Deed, first: boolean, signal: AbortSignal): Promise<Outcome> {
    if ((this.failures.get(labelOf(deed)) ?? 0) >= MAX_FAILURES) {
      const text = 'this has failed twice: do something else, or tell the player what is missing';
      return { text, failed: 'refused' };
    }
    if (deed.tool.kind === 'deed') return this.agenda.add(deed, { first });
    const startedAt = performance.now();
    const outcome = await attempt(deed, signal);
    this.note(deed, outcome, performance.now() - startedAt);
    return outcome;
  }

  private note(deed: Deed, outcome: Outcome, ms: number): void {
    this.deps.used(deed.tool.name, outcome, ms);
    // Leave out the tool's input, such as a note: logs may leave this computer.
    log.info(`${deed.tool.name}: ${outcome.failed ?? 'done'} after ${Math.round(ms / 100) / 10} s`);
    if (!outcome.failed || outcome.failed === 'aborted_by_preempt') return;
    const label = labelOf(deed);
    this.failures.set(label, (this.failures.get(label) ?? 0) + 1);
  }
}
