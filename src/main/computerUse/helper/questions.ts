/*
 * Matches replies to requests by number. `ask` stores the promise's callbacks and a timer under a
 * new id. Whichever comes first, the reply, the timer or `end`, removes that entry and settles the
 * promise, so a request is answered once.
 */
import { z } from 'zod';

/**
 * Loose, so that the reply's other fields survive parsing. `handleReply` passes them on as the
 * result.
 */
export const ReplySchema = z.looseObject({
  id: z.number(),
  ok: z.boolean(),
  error: z.string().optional(),
});
export type Reply = z.infer<typeof ReplySchema>;

interface PendingRequest {
  resolve: (reply: object) => void;
  reject: (error: Error) => void;
  timer: NodeJS.Timeout;
}

/** Requests to another process that wait for their replies, which may come in any order. */
export class Questions {
  private readonly waiting = new Map<number, PendingRequest>();
  private lastId = 0;

  constructor(
    private readonly processName: string,
    private readonly send: (question: object) => void,
  ) {}

  ask(cmd: string, args: object, ms: number): Promise<object> {
    const id = ++this.lastId;
    return new Promise<object>((resolve, reject) => {
      const timer = setTimeout(() => {
        this.waiting.delete(id);
        reject(new RequestTimeout(`${this.processName} ${cmd} timed out`));
      }, ms);
      this.waiting.set(id, { resolve, reject, timer });
      // `id` and `cmd` come last, so that `args` can't replace them.
      this.send({ ...args, id, cmd });
    });
  }

  handleReply({ id, ok, error, ...reply }: Reply): void {
    const waiting = this.waiting.get(id);
    // A reply that comes after the timeout finds no entry and is dropped.
    if (!waiting) return;
    this.waiting.delete(id);
    clearTimeout(waiting.timer);
    if (ok) waiting.resolve(reply);
    else waiting.reject(new Error(error ?? `${this.processName} failed`));
  }

  /** Rejects all waiting requests. */
  end(why: string): void {
    for (const { reject, timer } of this.waiting.values()) {
      clearTimeout(timer);
      reject(new Error(why));
    }
    this.waiting.clear();
  }
}

export class RequestTimeout extends Error {}
