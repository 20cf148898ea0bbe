const CHARS_PER_TOKEN = 4;

type Cut = 'stop_sequence' | 'max_tokens';

/**
 * Passes on a reply as it arrives, up to a stop sequence or the maximum length. The service behind
 * ChatGPT plans supports neither.
 */
export class TextGate {
  /** The reply so far. After a cut, only the part before it. */
  text = '';
  /** Why the reply was cut. */
  cut?: Cut;
  private passed = 0;
  private readonly stops: string[];
  private readonly maxChars: number;

  constructor(
    private readonly pass: (text: string) => void | Promise<void>,
    { stopSequences = [], maxTokens }: { stopSequences?: string[]; maxTokens: number },
  ) {
    this.stops = stopSequences.filter(Boolean);
    this.maxChars = Math.max(1, Math.ceil(maxTokens)) * CHARS_PER_TOKEN;
  }

  async receive(delta: string): Promise<void> {
    this.text += delta;
    const found = this.stops.map((stop) => this.text.indexOf(stop)).filter((at) => at >= 0);
    const end = Math.min(...found, this.maxChars);
    if (end <= this.text.length) {
      this.cut = found.includes(end) ? 'stop_sequence' : 'max_tokens';
      this.text = this.text.slice(0, end);
      return this.flush();
    }
    // A stop sequence may have begun at the end, so hold that back.
    const heldBack = Math.max(0, ...this.stops.map(({ length }) => length - 1));
    await this.passUpTo(this.text.length - heldBack);
  }

  /** Passes on the text that was held back, once the reply is complete. */
  flush = () => this.passUpTo(this.text.length);

  private async passUpTo(end: number): Promise<void> {
    if (end <= this.passed) return;
    const text = this.text.slice(this.passed, end);
    this.passed = end;
    await this.pass(text);
  }
}
