import { z } from 'zod';

export const ReplySchema = z.looseObject({
  id: z.number(),
  ok: z.boolean(),
  error: z.string().optional(),
});
export type Reply = z.infer<typeof ReplySchema>;

interface Waiting {
  resolve: (reply: object) => void;
  reject: (error: Error) => void;
  timer: NodeJS.Timeout;
}

/** What another process was asked, and who waits for the answers: they come in any order. */
export class Questions {
  private readonly waiting = new Map<number, Waiting>();
  private lastId = 0;

  constructor(
    private readonly whom: string,
    private readonly send: (question: object) => void,
  ) {}

  ask(cmd: string, args: object, ms: number): Promise<object> {
    const id = ++this.lastId;
    return new Promise<object>((resolve, reject) => {
      const timer = setTimeout(() => {
        this.waiting.delete(id);
        reject(new TimeUp(`${this.whom} ${cmd} timed out`));
      }, ms);
      this.waiting.set(id, { resolve, reject, timer });
      this.send({ ...args, id, cmd });
    });
  }

  take({ id, ok, error, ...reply }: Reply): void {
    const waiting = this.waiting.get(id);
    if (!waiting) return;
    this.waiting.delete(id);
    clearTimeout(waiting.timer);
    if (ok) waiting.resolve(reply);
    else waiting.reject(new Error(error ?? `${this.whom} failed`));
  }

  /** Nobody answers any more. */
  end(why: string): void {
    for (const { reject, timer } of this.waiting.values()) {
      clearTimeout(timer);
      reject(new Error(why));
    }
    this.waiting.clear();
  }
}

export class TimeUp extends Error {}
