import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { type Style, toBubble } from '../talk/bubble';
import { withoutOwnName } from '../talk/ownName';
import { ENDED, ReplyGate, tidyLine } from '../talk/sentences';
import type { FaceCues } from './faceCues';

/**
 * A companion's reply while it comes in: each line becomes a row, which `deliver` stores and shows,
 * as soon as it is whole.
 */
export class Reply {
  readonly rows: ChatMessage[] = [];
  /** Shows the faces that it names, where any are shown. */
  faces?: FaceCues | undefined;
  /** Who speaks. */
  name = '';
  /** An unfinished sentence is left out, even where it is all that there is. */
  isBrief?: boolean | undefined;
  protected readonly gate = new ReplyGate();
  private line = '';

  constructor(
    readonly style: Style,
    private readonly deliver: (row: ChatMessage, speech: SpeechContext) => Promise<unknown>,
  ) {}

  async hear(text: string): Promise<void> {
    const lines = (this.line + text).split('\n');
    this.line = lines.pop() ?? '';
    for (const line of lines) await this.say(tidyLine(line, this.gate));
  }

  /** The model has stopped; `cutOff` when it ran into its limit. */
  async end(cutOff: boolean): Promise<void> {
    const line = this.line;
    this.line = '';
    const text = tidyLine(line, this.gate, cutOff);
    if (!(cutOff && this.isBrief && !ENDED.test(text))) await this.say(text);
  }

  /** What stands for a reply without a word. */
  async trailOff(): Promise<void> {
    await this.row('…');
  }

  /** `more`: it is known to go on. */
  protected async say(line: string, more = false): Promise<void> {
    const text = withoutOwnName(toBubble(line, this.style), this.name);
    const row = text ? await this.row(text, more) : undefined;
    this.faces?.follow(line, row);
  }

  private async row(text: string, more = false): Promise<ChatMessage> {
    const prev = this.rows.at(-1)?.text;
    const ts = Date.now() + this.rows.length;
    const row: ChatMessage = {
      id: randomUUID(),
      role: 'companion',
      text,
      ts,
      ...(this.style === 'spoken' && { voice: true }),
    };
    this.rows.push(row);
    await this.deliver(row, { ...(prev && { prev }), ...(more && { more }) });
    return row;
  }
}
