import type { ChatMessage } from '#shared/chatMessage';
import { clamp } from '#shared/numbers';
import { usePreferences } from '../stores/preferences';

/** Between the lines of one reply, for users who don't want to see her type. */
const REPLY_GAP_MS = 650;
const TYPING_CPS = 16.67;
const READING_CPS = 25;

const typingDelayMs = (text: string) =>
  Math.round(clamp((text.length / TYPING_CPS) * 1000, 500, 5000));

/** How long a companion reads before she begins to type. */
export const readingDelayMs = (text: string) =>
  usePreferences.getState().realistic_typing
    ? Math.round(clamp((text.length / READING_CPS) * 1000, 300, 2500))
    : 0;

/** Lets a companion's lines appear one after the other, each when she has typed it. */
export class Typist {
  private readonly lines: ChatMessage[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;
  private shownAt = Number.NEGATIVE_INFINITY;
  private restsUntil = 0;

  constructor(private readonly show: (line: ChatMessage) => void) {}

  get busy(): boolean {
    return this.lines.length > 0;
  }

  isTyping = (id: string): boolean => this.lines.some((line) => line.id === id);

  /** Types nothing for so long. */
  rest(ms: number): void {
    this.restsUntil = Date.now() + ms;
  }

  type(line: ChatMessage): void {
    this.lines.push(line);
    if (this.lines.length === 1) this.begin(line);
  }

  /** Has whatever she still types appear at once. */
  hurry(): void {
    clearTimeout(this.timer);
    while (this.busy) this.finish();
  }

  stop(): void {
    clearTimeout(this.timer);
    this.lines.length = 0;
  }

  private begin(line: ChatMessage): void {
    const wait = usePreferences.getState().realistic_typing
      ? typingDelayMs(line.text)
      : this.shownAt + REPLY_GAP_MS - Date.now();
    this.timer = setTimeout(
      () => {
        this.finish();
        const [next] = this.lines;
        if (next) this.begin(next);
      },
      Math.max(0, wait) + Math.max(0, this.restsUntil - Date.now()),
    );
  }

  private finish(): void {
    const line = this.lines.shift();
    this.shownAt = Date.now();
    if (line) this.show(line);
  }
}
