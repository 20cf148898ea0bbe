import { ALIVE_EVERY_MS, type BotInit, type FromBot, type ToBot } from '#shared/games/botMessages';

interface Port {
  on(event: 'message', listener: (event: { data: ToBot }) => void): void;
  postMessage(message: FromBot): void;
}

/** The messages while a companion plays. */
type News = Exclude<ToBot, BotInit>;

type Answers = { [Type in News['type']]?: (news: Extract<News, { type: Type }>) => void };

/** The program that started this bot. */
export class Program {
  private readonly listeners = new Set<Answers>();
  private readonly marks: Record<string, number> = {
    process_start: Math.round(performance.timeOrigin),
  };
  private begin = (_init: BotInit) => {};
  /** The first message, with all that she needs to start. */
  readonly init = new Promise<BotInit>((resolve) => {
    this.begin = resolve;
  });

  constructor(private readonly port: Port) {
    port.on('message', ({ data }) => {
      if (data.type === 'init') this.begin(data);
      // The next message may arrive before those who wait for the first one listen.
      else void this.init.then(() => this.tell(data));
    });
    // The program ends a bot that no longer sends this.
    setInterval(() => this.send({ type: 'alive' }), ALIVE_EVERY_MS);
  }

  private tell(news: News): void {
    for (const answers of this.listeners) answer(answers, news);
  }

  /** Reports a phase of joining the world. */
  mark(phase: string): void {
    this.marks[phase] = Date.now();
    this.send({ type: 'boot-timing', marks: this.marks });
  }

  send(message: FromBot): void {
    this.port.postMessage(message);
  }

  /** Adds handlers for the program's messages. */
  listen(answers: Answers): void {
    this.listeners.add(answers);
  }
}

const answer = (answers: Answers, news: News) =>
  (answers[news.type] as ((news: News) => void) | undefined)?.(news);

/** Returns the port that Electron gives to each utility process. */
export const parentPort = (): Port => (process as unknown as { parentPort: Port }).parentPort;
