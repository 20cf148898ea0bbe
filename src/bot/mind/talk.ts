import type { ContentBlock, TextBlock } from '../../main/models/types';
import { History } from './history';

/** Of what happens while nobody asks her, the latest counts. */
const MAX_NEWS = 60;

/** A conversation: what was said in it, and what she hasn't been told yet. */
export class Talk {
  readonly history = new History();
  news: string[] = [];
  /** What her tools have answered since. */
  results: ContentBlock[] = [];
  /**
   * Whose line she answers next, if any. The player comes before guests. Without guests there, "guest"
   * is another companion.
   */
  asker: 'player' | 'guest' | undefined;
  /** It has news that she should think about. */
  isWaiting = false;
  /** What has happened since her last note. */
  unnoted = 0;

  constructor(readonly system: TextBlock[]) {}

  add(what: string): void {
    this.news.push(what);
    if (this.news.length > MAX_NEWS) this.news.shift();
  }
}
