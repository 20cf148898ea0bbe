import { randomUUID } from 'node:crypto';
import { settlesWithin } from '../../main/service/settlesWithin';
import { unlessAborted } from '../../main/service/unlessAborted';
import { type FailReason, Failure } from '../body';
import type { Frame, Happening } from './messages';
import { Sight } from './sight';

interface Command {
  seq: number;
  id: string;
  kind: string;
}

interface Result {
  ok: boolean;
  text: string;
}

/** So long the game's question waits for something to do. */
const HOLD_MS = 400;

/** She sees three times a second, unless the game is paused. */
const SIGHT_MS = 1000;

/** Why something failed, by what the helper says of it. */
const REASONS: readonly [said: RegExp, reason: FailReason][] = [
  [/^can't reach|out of reach/, 'no_path'],
  [/too long|gave up|giving up/, 'timeout'],
  [/too dark|will not|bag is full/, 'refused'],
  [
    /missing|without an? |^no .* in inventory|nothing to store|no fuel|need a /,
    'missing_materials',
  ],
  [/is gone|none left|nobody|no such|nothing|no .* in that/, 'target_not_found'],
];

const reasonOf = (text: string): FailReason =>
  REASONS.find(([said]) => said.test(text))?.[1] ?? 'error';

/** One body of hers in the game, which alone knows this token. It asks what to do, and does that. */
export class Survivor {
  readonly token = randomUUID();
  readonly sight = new Sight();
  /** Whom she plays. */
  prefab = '';
  /** When the game last asked or told anything; 0 for never. */
  heardAt = 0;
  private open = () => {};
  /** Settles when she has seen all that is around. */
  readonly firstSight = new Promise<void>((resolve) => {
    this.open = resolve;
  });
  private readonly looking = new Set<() => void>();
  private seq = 0;
  private orders: Command[] = [];
  private readonly waiting = new Map<string, (result: Result) => void>();
  private give: (() => void) | undefined;
  private readonly listeners = new Set<(happening: Happening) => void>();

  on(listener: (happening: Happening) => void): void {
    this.listeners.add(listener);
  }

  /** Settles with the next happening of this kind. */
  next<Kind extends Happening['kind']>(kind: Kind): Promise<Extract<Happening, { kind: Kind }>> {
    return new Promise((resolve) => {
      const listener = (happening: Happening) => {
        if (happening.kind !== kind) return;
        this.listeners.delete(listener);
        resolve(happening as Extract<Happening, { kind: Kind }>);
      };
      this.listeners.add(listener);
    });
  }

  /** Tells the helper what to do, and how it went. */
  order(kind: string, fields: object = {}): Promise<Result> {
    const id = randomUUID();
    this.orders.push({ ...fields, kind, id, seq: ++this.seq });
    this.give?.();
    return new Promise((resolve) => this.waiting.set(id, resolve));
  }

  /** Has it done; rejects with why it couldn't be. */
  async do(kind: string, fields: object, signal: AbortSignal): Promise<string> {
    signal.throwIfAborted();
    const stop = () => void this.order('stop');
    signal.addEventListener('abort', stop, { once: true });
    try {
      const { ok, text } = await unlessAborted(this.order(kind, fields), signal);
      const said = text.replace(/^cant_reach/, "can't reach");
      // What comes next counts on what has changed.
      await unlessAborted(settlesWithin(this.nextSight(), SIGHT_MS), signal);
      if (!ok) throw new Failure(reasonOf(said), said);
      return said;
    } finally {
      signal.removeEventListener('abort', stop);
    }
  }

  private nextSight(): Promise<void> {
    return new Promise((resolve) => void this.looking.add(resolve));
  }

  /** What there is to do beyond what the game knows of; waits a moment for it. */
  async ordersAfter(seq: number): Promise<readonly Command[]> {
    this.orders = this.orders.filter((order) => order.seq > seq);
    if (this.orders.length === 0) {
      await new Promise<void>((resolve) => {
        const timer = setTimeout(resolve, HOLD_MS);
        this.give = () => {
          clearTimeout(timer);
          resolve();
        };
      });
    }
    return this.orders;
  }

  /** Whether it wants to be told everything the next time. */
  see(frame: Frame): boolean {
    this.sight.add(frame);
    if (this.sight.frame) this.open();
    for (const look of this.looking) look();
    this.looking.clear();
    return !this.sight.frame;
  }

  hear(happening: Happening): void {
    if (happening.kind === 'result') {
      this.waiting.get(happening.id)?.(happening);
      this.waiting.delete(happening.id);
    }
    if (happening.kind === 'spawned') this.prefab = happening.prefab;
    for (const listener of [...this.listeners]) listener(happening);
  }
}
