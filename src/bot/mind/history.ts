import { textsOf } from '../../main/models/adapters';
import { estimateMessageTokens } from '../../main/models/tokenEstimates';
import type { ContentBlock, ModelMessage, TextBlock } from '../../main/models/types';
import type { Sight } from '../body';

/** Above this, the older half is summarised. */
const MAX_TOKENS = 12_000;
/** How many lines of the summary are kept. */
const GIST_LINES = 60;

interface Turn {
  asked: ContentBlock[];
  answered: ContentBlock[];
  /** What the summary keeps: what was said aloud, and the results of her deeds. */
  gist: readonly string[];
  tokens: number;
}

const text = (text: string): TextBlock => ({ type: 'text', text });

/** Removes pictures: she has seen them, and each costs as much as a minute of talk. */
const withoutPictures = (block: ContentBlock): ContentBlock[] => {
  if (block.type === 'image') return [];
  if (block.type !== 'tool_result' || !Array.isArray(block.content)) return [block];
  return [{ ...block, content: textsOf(block.content).join('\n') }];
};

/** Unpacks the results of tools: without their calls, they are invalid. */
const withoutCalls = (blocks: ContentBlock[]): ContentBlock[] =>
  blocks.flatMap((block) => {
    if (block.type !== 'tool_result') return [block];
    const { content = '' } = block;
    if (typeof content === 'string') return [text(`(${content})`)];
    return content.filter(({ type }) => type === 'text' || type === 'image') as ContentBlock[];
  });

/**
 * The messages that the model gets again. It only grows at its end, so that a provider can cache
 * the rest.
 */
export class History {
  private turns: Turn[] = [];
  /** The gist of the talk before `turns`. */
  private gist: string[] = [];
  /** Whether `gist` has only her own words and deeds. */
  private isOwn = false;

  get isEmpty(): boolean {
    return this.turns.length === 0 && this.gist.length === 0;
  }

  /**
   * Returns a history of only her own words and deeds, for an AI service that objects to something in
   * this one. The next call leaves them out too.
   */
  withoutOthers(): History {
    const own = new History();
    own.gist = [...(this.isOwn ? [] : this.gist), ...this.turns.flatMap(({ gist }) => gist)]
      .filter((line) => /^(\*|you:) /.test(line))
      .slice(-GIST_LINES);
    own.isOwn = true;
    return own;
  }

  /** Adds a message and the reply to it. */
  add({ answered, gist, ...turn }: Omit<Turn, 'tokens'>): void {
    const seen = turn.asked.flatMap(withoutPictures);
    const asked = this.turns.length === 0 ? this.begin(seen) : seen;
    const tokens = estimateMessageTokens({ role: 'user', content: [...asked, ...answered] });
    this.turns.push({ asked, answered, gist, tokens });
    if (this.turns.reduce((sum, turn) => sum + turn.tokens, 0) > MAX_TOKENS) this.summarise();
  }

  /**
   * Returns all messages, ending in `news`. The scene and the picture are for this request only.
   */
  with(news: ContentBlock[], scene: string, picture?: Sight['picture']): ModelMessage[] {
    const asked = this.turns.length === 0 ? this.begin(news) : news;
    const messages = this.turns.flatMap(({ asked, answered }): ModelMessage[] => [
      { role: 'user', content: asked },
      { role: 'assistant', content: answered },
    ]);
    const kept = asked.map((block, i) =>
      i === asked.length - 1 ? { ...block, cache_control: { type: 'ephemeral' as const } } : block,
    );
    const seen: ContentBlock[] = picture
      ? [{ type: 'image', source: { type: 'base64', ...picture } }]
      : [];
    return [...messages, { role: 'user', content: [...kept, text(scene), ...seen] }];
  }

  private summarise(): void {
    const half = Math.ceil(this.turns.length / 2);
    this.gist.push(...this.turns.splice(0, half).flatMap(({ gist }) => gist));
    this.gist = this.gist.slice(-GIST_LINES);
    const [first] = this.turns;
    if (first) first.asked = this.begin(first.asked);
  }

  /** Returns the first message, after the summary of what came before it. */
  private begin(asked: ContentBlock[]): ContentBlock[] {
    const before = ['[Before this, in short:]', ...this.gist].join('\n');
    return [...(this.gist.length > 0 ? [text(before)] : []), ...withoutCalls(asked)];
  }
}
