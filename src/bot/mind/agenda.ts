import { loggerFor } from '../../main/service/log';
import { needsPermission } from '../allowed';
import { type Call, type FailReason, Failure, type Sight } from '../body';
import type { Talk } from './talk';

/** The result of a tool call. */
export interface Outcome extends Partial<Sight> {
  text: string;
  failed?: FailReason | 'aborted_by_preempt';
  /** Whether it is the result of a deed, and not only a note that the deed begins. */
  isOver?: boolean;
}

/** A call that she makes. */
export interface Attempt extends Call {
  /** Whether the player hasn't permitted it. */
  lacksPermission?: boolean;
}

export interface Deed extends Attempt {
  /** The reply that it belongs to. If one deed of a reply fails, the rest are dropped. */
  reply: number;
  /** The talk in which it was decided. */
  talk: Talk;
  /** Whether it is for the player, and not for a guest or another companion. */
  isForPlayer?: boolean;
  /** Whether she decided on it when the player had just spoken, and so waits for the result. */
  isAwaited?: boolean;
}

/** A deed that ends sooner returns its result instead of "begun". */
const QUICK_MS = 700;

/** How long she waits after an urgent deed, as more may be asked of her. */
const LINGER_MS = 6000;

const LABEL_CHARS = 60;

/** Returns a label such as "get wood 12". */
export const labelOf = ({ tool, input }: Attempt): string =>
  [
    tool.name.replaceAll('_', ' '),
    ...Object.values(input).filter((value) => typeof value !== 'object'),
  ]
    .join(' ')
    .slice(0, LABEL_CHARS);

/** Returns the label for a talk. Deeds of the other talk show only their tool. */
export const labelIn = (talk: Talk, deed: Deed): string =>
  deed.talk === talk ? labelOf(deed) : deed.tool.name;

/** Calls a tool. Never rejects. */
export async function attempt(call: Attempt, signal: AbortSignal): Promise<Outcome> {
  const { tool, input, lacksPermission } = call;
  const missing = (tool.required ?? []).filter((name) => input[name] === undefined);
  if (missing.length > 0) return { text: `missing: ${missing.join(', ')}`, failed: 'bad_args' };
  // An earlier deed of the same reply may have used the player's things.
  if (lacksPermission && needsPermission(call)) {
    return { text: "for that you need the player's own word", failed: 'refused' };
  }
  try {
    const found = await tool.run(input, signal);
    return typeof found === 'string' ? { text: found } : found;
  } catch (error) {
    if (signal.aborted) return { text: 'broken off', failed: 'aborted_by_preempt' };
    const { message, stack } = error as Error;
    if (error instanceof Failure) return { text: message, failed: error.reason };
    loggerFor('hands').warn(`${tool.name} broke down: ${stack}`);
    return { text: 'that went wrong, and nobody knows why', failed: 'error' };
  }
}

interface Entry extends Deed {
  /** What `tool.occasion` returned when the deed was added. */
  occasion: unknown;
  /** Takes the result, while `add` still waits for it. */
  answer?: ((outcome: Outcome) => void) | undefined;
  /** Whether it has interrupted another deed. */
  isInterrupting?: boolean;
}

const isTimely = ({ tool, occasion }: Entry): boolean => tool.occasion?.() === occasion;

interface Callbacks {
  /** Is called with the current deed, or `undefined` when she is idle. */
  doing(deed: Deed | undefined): void;
  /** Is called when a deed ends. `isKnown` if `add` has already returned the outcome. */
  ended(deed: Deed, outcome: Outcome & { ms: number; isKnown: boolean }): void;
}

/**
 * Does her deeds one after the other. A deed with `first` interrupts the current one, which then
 * starts again.
 */
export class Agenda {
  private current: { entry: Entry; run: AbortController } | undefined;
  private waiting: Entry[] = [];
  private isHeld = false;

  constructor(private readonly callbacks: Callbacks) {}

  get doing(): Deed | undefined {
    return this.current?.entry;
  }

  get next(): readonly Deed[] {
    return this.waiting.filter(isTimely);
  }

  /** Whether no deed is left. */
  get isDone(): boolean {
    return !this.current && this.waiting.length === 0;
  }

  /**
   * Adds a deed, with `first` before those of other replies. Resolves to its outcome if it ends
   * quickly.
   */
  async add(deed: Deed, { first = false } = {}): Promise<Outcome> {
    const entry: Entry = { ...deed, occasion: deed.tool.occasion?.() };
    deed.tool.onPlanned?.(deed.input, deed.isForPlayer === true);
    const isDropped = this.current?.run.signal.aborted;
    const before = (isDropped ? undefined : this.current?.entry) ?? this.waiting[0];
    if (before && !first) {
      this.waiting.push(entry);
      return { text: `noted: comes after ${labelIn(deed.talk, this.waiting.at(-2) ?? before)}` };
    }
    if (this.current?.entry.reply === deed.reply) {
      entry.isInterrupting = this.current.entry.isInterrupting;
      const isOther = this.waiting.findIndex(({ reply }) => reply !== deed.reply);
      const at = isOther < 0 ? this.waiting.length : isOther;
      this.waiting.splice(at, 0, entry);
      return { text: `noted: comes after ${labelOf(this.waiting[at - 1] ?? this.current.entry)}` };
    }
    const quick = new Promise<Outcome>((resolve) => {
      entry.answer = resolve;
      setTimeout(() => {
        entry.answer = undefined;
        const later = before && labelIn(deed.talk, before);
        resolve({ text: later ? `begun; ${later} goes on after it` : 'begun' });
      }, QUICK_MS);
    });
    entry.isInterrupting = before !== undefined;
    this.interrupt();
    this.waiting.unshift(entry);
    void this.work();
    return quick;
  }

  /** Drops all deeds, and returns them. */
  clear(): Deed[] {
    this.interrupt();
    return this.waiting.splice(0);
  }

  /** Pauses until `resume`. */
  hold(): void {
    this.isHeld = true;
    this.interrupt();
  }

  resume(): void {
    this.isHeld = false;
    void this.work();
  }

  /** Stops the current deed, which will start again later. */
  private interrupt(): void {
    if (!this.current || this.current.run.signal.aborted) return;
    this.waiting.unshift(this.current.entry);
    this.current.run.abort();
  }

  private async work(): Promise<void> {
    if (this.current || this.isHeld) return;
    this.waiting = this.waiting.filter(isTimely);
    const entry = this.waiting.shift();
    this.callbacks.doing(entry);
    if (!entry) return;
    const run = new AbortController();
    this.current = { entry, run };
    const startedAt = performance.now();
    const outcome = await attempt(entry, run.signal);
    this.current = undefined;
    if (outcome.failed !== 'aborted_by_preempt') {
      const { reply, answer } = entry;
      // It may have ended just before it was interrupted.
      this.waiting = this.waiting.filter((other) => other !== entry);
      const left = outcome.failed ? this.waiting.filter((other) => other.reply === reply) : [];
      this.waiting = this.waiting.filter((other) => !left.includes(other));
      if (left.length > 0) outcome.text += `; so you left ${left.map(labelOf).join(', ')}`;
      answer?.({ ...outcome, isOver: true });
      const ms = performance.now() - startedAt;
      this.callbacks.ended(entry, { ...outcome, ms, isKnown: answer !== undefined });
      if (entry.isInterrupting && this.waiting[0]?.reply !== reply) {
        this.callbacks.doing(undefined);
        await new Promise((resolve) => setTimeout(resolve, LINGER_MS));
      }
    }
    void this.work();
  }
}
