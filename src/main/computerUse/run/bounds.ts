import { unlessAborted } from '../../service/unlessAborted';
import type { Touch } from '../commands';
import type { Executor } from '../helper/executor';
import type { Scope } from '../scope/makeScope';
import { End, PASSWORD_SUMMARY } from './end';

/** Why an action isn't run. The run ends, or continues with a note for the next choice. */
export type Refusal = { why: string } & ({ end: End } | { note: string });

interface BoundsDeps {
  executor: Pick<Executor, 'axFocused'>;
  /** The shared window. */
  place: () => { pid: number };
  scope: Scope;
}

/** Keeps a run inside what the user shared, and away from password fields. */
export class Bounds {
  private refusals = 0;

  /** After `maxRefusals` refusals, the run ends. */
  constructor(
    private readonly deps: BoundsDeps,
    private readonly maxRefusals: number,
  ) {}

  async checkTouch(touch: Touch, signal: AbortSignal): Promise<Refusal | undefined> {
    const typing = touch.typing ? await this.checkTyping(signal) : undefined;
    if (typing) return typing;
    const answer = await unlessAborted(this.deps.scope(touch), signal);
    if (answer.ok) return undefined;
    const { reason } = answer;
    return this.count(reason, {
      end: `Kept trying to act outside what was shared: ${reason}.`,
      note: `That action was refused: ${reason}.`,
    });
  }

  /** Refuses text unless it goes to a field of the shared program that isn't for passwords. */
  private async checkTyping(signal: AbortSignal): Promise<Refusal | undefined> {
    const { executor, place } = this.deps;
    const reading = executor.axFocused(signal).catch(() => undefined);
    const focused = await unlessAborted(reading, signal);
    if (!focused) {
      const summary =
        'I could not tell which field the typing would go into, so I did not type. The player needs to type it.';
      const why = 'could not read which field has keyboard focus';
      return { why, end: new End('gave_up', summary) };
    }
    if (focused.subrole === 'AXSecureTextField') {
      const why = 'keyboard focus is in a password field';
      return { why, end: new End('gave_up', PASSWORD_SUMMARY) };
    }
    if (focused.pid === place().pid) return undefined;
    const why = 'keyboard focus is not in the shared app';
    return this.count(why, {
      end: `Kept trying to type outside what was shared: ${why}.`,
      note: `That was not typed: ${why}. Click the field in the shared window first.`,
    });
  }

  private count(why: string, { end, note }: { end: string; note: string }): Refusal {
    const isLast = ++this.refusals >= this.maxRefusals;
    return isLast ? { why, end: new End('scope', end) } : { why, note };
  }
}
