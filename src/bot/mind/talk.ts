import { DECLINED_NOTE } from '#shared/declined';
import type { ContentBlock, TextBlock } from '../../main/models/types';
import { History } from './history';

/** How many events are kept until she thinks again. */
const MAX_NEWS = 60;

/** A conversation with its history and the news since her last answer. */
export class Talk {
  history = new History();
  news: string[] = [];
  /** The results of tool calls since then. */
  results: ContentBlock[] = [];
  /**
   * Whose line she answers next, if any. The player comes before guests. Without guests there,
   * "guest" is another companion.
   */
  asker: 'player' | 'guest' | undefined;
  /** Whose line she has answered last. What she does afterwards is for them. */
  lastAsker: Talk['asker'];
  /** The names of guests who wait for an answer. */
  callers: string[] = [];
  /** Whether it has news that she should think about. */
  isWaiting = false;
  /** How many events there were since her last note. */
  unnoted = 0;
  /** All events and her own lines, for `catchUp`. */
  private log: string[] = [];
  /** How much of another talk's `log` this one has. */
  private known = 0;

  constructor(
    readonly system: TextBlock[],
    /** The only person who hears her in the game; `undefined` if she speaks aloud. */
    public whisperTo?: string,
  ) {}

  add(what: string): void {
    this.record(what);
    this.news.push(what);
    if (this.news.length > MAX_NEWS) this.news.shift();
  }

  /** Replaces news that the AI service has declined in another talk. */
  replaceDeclined(declined: readonly string[]): void {
    const replace = (what: string) => (declined.includes(what) ? DECLINED_NOTE : what);
    this.news = this.news.map(replace);
    this.log = this.log.map(replace);
  }

  /** Notes a line of hers, which is no news in this talk. */
  record(what: string): void {
    this.log.push(what);
  }

  /** Adds what was said and has happened in another talk since the last call. */
  catchUp({ log }: Talk): void {
    for (const what of log.slice(this.known).slice(-MAX_NEWS)) this.add(what);
    this.known = log.length;
  }
}
