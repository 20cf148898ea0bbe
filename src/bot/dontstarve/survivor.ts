import { randomUUID } from 'node:crypto';
import { settlesWithin } from '../../main/service/settlesWithin';
import { unlessAborted } from '../../main/service/unlessAborted';
import { type FailReason, Failure } from '../body';
import { orderResult } from '../orderResult';
import { everydayId, namesToLookUp, plain } from './itemWords';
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

/** How long a request of the game waits for an order. */
const HOLD_MS = 400;

/**
 * The maximum wait for new sight. It comes three times a second unless the game is paused or busy.
 */
const SIGHT_MS = 5000;

/** Matches the failure of an action that a hit or a reflex may have interrupted. */
const MAY_BE_INTERRUPTED = /^could not (cook|eat|build|add fuel)/;
const MAX_ATTEMPTS = 3;

/** Maps the helper's messages to reasons. */
const REASONS: readonly [pattern: RegExp, reason: FailReason][] = [
  [/^can't reach|out of reach/, 'no_path'],
  [/too long|gave up|giving up/, 'timeout'],
  [/too dark|too badly hurt|too strong|will not|doesn't take|is full/, 'refused'],
  [/missing|without an? |^no .* in inventory|no fuel|need a /, 'missing_materials'],
  [/is gone|none left|nobody|no such|nothing|no .* in that/, 'target_not_found'],
];

const reasonOf = (text: string): FailReason =>
  REASONS.find(([pattern]) => pattern.test(text))?.[1] ?? 'error';

/** One of her bodies in the game. The body polls for orders and identifies itself by the token. */
export class Survivor {
  readonly token = randomUUID();
  readonly sight = new Sight();
  /** The game character that she plays. */
  prefab = '';
  /** When the game last sent a request; 0 for never. */
  heardAt = 0;
  private resolveFirstSight = () => {};
  /** Settles once everything around her was sent. */
  readonly firstSight = new Promise<void>((resolve) => {
    this.resolveFirstSight = resolve;
  });
  private readonly sightWaiters = new Set<() => void>();
  private seq = 0;
  private orders: Command[] = [];
  private readonly waiting = new Map<string, (result: Result) => void>();
  private give: (() => void) | undefined;
  private readonly listeners = new Set<(happening: Happening) => void>();

  on(listener: (happening: Happening) => void): void {
    this.listeners.add(listener);
  }

  /** Settles with the next event of this kind. */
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

  /** Sends an order to the helper, and resolves to its result. */
  order(kind: string, fields: object = {}): Promise<Result> {
    const id = randomUUID();
    this.orders.push({ ...fields, kind, id, seq: ++this.seq });
    this.give?.();
    return new Promise((resolve) => this.waiting.set(id, resolve));
  }

  /**
   * Returns the ids of what people call this, the best first, or none. The game knows its names, in
   * English and in its own language.
   */
  async idsOf(words: string, signal: AbortSignal): Promise<readonly string[]> {
    const everyday = everydayId(words);
    if (everyday) return [everyday];
    const { ok, text } = await this.lookUp(words, signal);
    return ok ? text.split(' ') : [];
  }

  /** Returns what she gets if somebody wants this: plants stay where they are, and only yield something. */
  async productOf(id: string, signal: AbortSignal): Promise<string> {
    const { ok, text } = await unlessAborted(this.order('product', { prefab: id }), signal);
    return ok ? text : id;
  }

  /** Returns the failure for a thing that the game doesn't know. It suggests similar names. */
  async unknown(words: string, signal: AbortSignal): Promise<Failure> {
    const { ok, text } = await this.lookUp(words, signal);
    const similar = ok ? [] : text.split(' ').filter(Boolean).map(plain);
    const hint =
      similar.length > 0 ? `, but of: ${similar.join(', ')}` : ': try its English name in the game';
    return new Failure('target_not_found', `you know of nothing called "${words}"${hint}`);
  }

  private lookUp(words: string, signal: AbortSignal): Promise<Result> {
    return unlessAborted(this.order('name', { names: namesToLookUp(words) }), signal);
  }

  /** Carries out an order. Rejects with the reason if it fails. */
  async do(kind: string, fields: object, signal: AbortSignal): Promise<string> {
    signal.throwIfAborted();
    const stop = () => void this.order('stop');
    signal.addEventListener('abort', stop, { once: true });
    try {
      for (let attempt = 1; ; attempt++) {
        const { ok, text } = await orderResult(this.order(kind, fields), signal);
        const message = text.replace(/^cant_reach/, "can't reach");
        // The next step depends on what has changed. Ignore the signal here: the deed is done, and
        // would be repeated after an interruption.
        await settlesWithin(this.nextSight(), SIGHT_MS);
        if (ok) return message;
        if (attempt === MAX_ATTEMPTS || !MAY_BE_INTERRUPTED.test(message)) {
          throw new Failure(reasonOf(message), message);
        }
        signal.throwIfAborted();
      }
    } finally {
      signal.removeEventListener('abort', stop);
    }
  }

  private nextSight(): Promise<void> {
    return new Promise((resolve) => void this.sightWaiters.add(resolve));
  }

  /** Returns the orders after `seq`. If there are none, it waits briefly for one. */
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

  /** Adds what the game sent. Returns whether the game should send everything next time. */
  see(frame: Frame): boolean {
    this.sight.add(frame);
    if (this.sight.frame) this.resolveFirstSight();
    for (const look of this.sightWaiters) look();
    this.sightWaiters.clear();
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
