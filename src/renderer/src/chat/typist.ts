import type { ChatMessage } from '#shared/chatMessage';
import { clamp } from '#shared/numbers';
import { usePreferences } from '../stores/preferences';

/** The pause between two lines if realistic typing is off. */
const REPLY_GAP_MS = 650;
const TYPING_CPS = 16.67;
const READING_CPS = 25;

const typingDelayMs = (text: string) =>
  Math.round(clamp((text.length / TYPING_CPS) * 1000, 500, 5000));

/** Returns how long a companion reads before she types. */
export const readingDelayMs = (text: string) =>
  usePreferences.getState().realistic_typing
    ? Math.round(clamp((text.length / READING_CPS) * 1000, 300, 2500))
    : 0;

/** Shows a companion's lines one by one, each after the time it takes to type. */
export class Typist {
  private readonly lines: ChatMessage[] = [];
  private timer: ReturnType<typeof setTimeout> | undefined;
  private shownAt = Number.NEGATIVE_INFINITY;
  private pausedUntil = 0;

  constructor(private readonly show: (line: ChatMessage) => void) {}

  get busy(): boolean {
    return this.lines.length > 0;
  }

  isTyping = (id: string): boolean => this.lines.some((line) => line.id === id);

  /** Pauses the typing for this long. */
  pause(ms: number): void {
    this.pausedUntil = Date.now() + ms;
  }

  type(line: ChatMessage): void {
    this.lines.push(line);
    if (this.lines.length === 1) this.startTyping(line);
  }

  /** Shows all waiting lines at once. */
  hurry(): void {
    clearTimeout(this.timer);
    while (this.busy) this.showNext();
  }

  stop(): void {
    clearTimeout(this.timer);
    this.lines.length = 0;
  }

  private startTyping(line: ChatMessage): void {
    const delay = usePreferences.getState().realistic_typing
      ? typingDelayMs(line.text)
      : this.shownAt + REPLY_GAP_MS - Date.now();
    this.timer = setTimeout(
      () => {
        this.showNext();
        const [next] = this.lines;
        if (next) this.startTyping(next);
      },
      Math.max(0, delay) + Math.max(0, this.pausedUntil - Date.now()),
    );
  }

  private showNext(): void {
    const line = this.lines.shift();
    this.shownAt = Date.now();
    if (line) this.show(line);
  }
}
