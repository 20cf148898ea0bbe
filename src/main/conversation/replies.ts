import { randomUUID } from 'node:crypto';
import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { PERFORMANCE_TAG } from '../voice/speak/text';
import type { FaceCues } from './faceCues';
import { ReplyGate, tidyLine } from './sentences';
import { isUnheard, WRITTEN_ONLY } from './spokenLine';

export type Punctuation = 'casual' | 'deliberate';
/** How a reply is put: written in the companion's manner, or said on a call. */
type Style = Punctuation | 'spoken';

/** What a line may hold that nobody says. In writing, "list[i]" names a place. */
const NOT_SAID = [
  new RegExp(`(?<![\\w\\])])${PERFORMANCE_TAG.source}`, 'gi'),
  // Copied from the prompt: the stamp of the player's lines, and the marker for no answer.
  /\[\d\d? [a-z]{3} \d\d:\d\d\]/gi,
  /\(silence\)/gi,
  // Models without tools write the call down, and the note is private.
  /\bremember\(\s*(?:text\s*[:=]\s*)?["'“{].*/,
];

/** Stands where something was taken out: the next comma moves up to the word before. */
const GAP = '\0';

/** A line as its bubble shows it; empty when it held nothing to show. */
export function toBubble(written: string, style: Style): string {
  const isSpoken = style === 'spoken';
  if (isSpoken && isUnheard(written)) return '';
  const left = isSpoken ? [PERFORMANCE_TAG, ...NOT_SAID, ...WRITTEN_ONLY] : NOT_SAID;
  const text = left
    .reduce((said, part) => said.replace(part, GAP), written)
    .replace(/\s*\0[\s\0]*(?=[,.!?;:…]+(?:\s|$))/g, '')
    .replaceAll(GAP, '')
    .replace(/\s+/g, ' ')
    .trim();
  if (!text) return '';
  const [indentation = ''] = /^(?:\t| {2})\s*/.exec(written) ?? [];
  return indentation + (style === 'casual' ? text.replace(/(?<!\.)\.$/, '') : text);
}

/**
 * A companion's reply while it comes in: each line becomes a row, which `deliver` stores and shows,
 * as soon as it is whole.
 */
export class Reply {
  readonly rows: ChatMessage[] = [];
  /** Shows the faces that it names, where any are shown. */
  faces?: FaceCues | undefined;
  protected readonly gate = new ReplyGate();
  private line = '';

  constructor(
    private readonly style: Style,
    private readonly deliver: (row: ChatMessage, speech: SpeechContext) => Promise<unknown>,
    /** Where it is said, if not in the written chat. */
    readonly place: Pick<ChatMessage, 'voice' | 'desktop'> = {},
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
    await this.say(tidyLine(line, this.gate, cutOff));
  }

  /** What stands for a reply without a word. */
  async trailOff(): Promise<void> {
    await this.row('…');
  }

  /** `more`: it is known to go on. */
  protected async say(line: string, more = false): Promise<void> {
    const text = toBubble(line, this.style);
    const row = text ? await this.row(text, more) : undefined;
    this.faces?.follow(line, row);
  }

  private async row(text: string, more = false): Promise<ChatMessage> {
    const prev = this.rows.at(-1)?.text;
    const ts = Date.now() + this.rows.length;
    const row: ChatMessage = { id: randomUUID(), role: 'companion', text, ts, ...this.place };
    this.rows.push(row);
    await this.deliver(row, { ...(prev && { prev }), ...(more && { more }) });
    return row;
  }
}
