import type { ChatMessage } from '#shared/chatMessage';
import type { SpeechContext } from '#shared/chatTurn';
import { withoutOwnName } from '../talk/ownName';
import { ENDED, joinSentences, takeSentences } from '../talk/sentences';
import { isPrivateLine } from '../talk/spokenLine';
import { Reply } from './replies';

/** Shorter sentences are spoken together with the next. */
const SHORT_SENTENCE_CHARS = 10;
/**
 * Limits the replies of models in Ollama, which tend to ramble. In a crisis, the companion names help
 * only after some kind sentences.
 */
const OLLAMA_MAX_SENTENCES = 8;

/**
 * A companion's reply on a call while it arrives. Each sentence becomes a row as soon as it is
 * complete, so that the voice can begin.
 */
export class SpokenReply extends Reply {
  /** Text that has arrived but isn't spoken yet. */
  private unspoken = '';
  /** Whether the current line is private, so that nobody hears it. */
  private isPrivate = false;
  private leadIn = '';

  constructor(
    deliver: (row: ChatMessage, speech: SpeechContext) => Promise<unknown>,
    private readonly isOllama: boolean,
  ) {
    super('spoken', deliver);
  }

  override async hear(text: string): Promise<void> {
    const lines = (this.unspoken + text).split('\n');
    this.unspoken = lines.pop() ?? '';
    for (const [n, line] of lines.entries()) {
      const more = [...lines.slice(n + 1), this.unspoken].some((rest) => rest.trim());
      const { sentences, rest } = takeSentences(line);
      await this.saySentences([...sentences, rest.trim()].filter(Boolean), more);
      this.isPrivate = false;
    }
    const { sentences, rest } = takeSentences(this.unspoken);
    this.unspoken = rest;
    await this.saySentences(sentences, rest.trim() !== '');
  }

  override async end(cutOff: boolean): Promise<void> {
    const isUnheard = this.isPrivate || this.isOverAt(this.unspoken);
    const tail = isUnheard ? '' : withoutOwnName(this.unspoken.trim(), this.name);
    const last = joinSentences([this.leadIn, tail]);
    Object.assign(this, { unspoken: '', leadIn: '', isPrivate: false, isOver: false });
    const isUnfinished = cutOff && (this.isBrief || this.rows.length > 0) && !ENDED.test(last);
    if (last && !isUnfinished) await this.saySentence(last, false);
  }

  /** `more` means that something follows the last sentence. */
  private async saySentences(sentences: readonly string[], more: boolean): Promise<void> {
    for (const [n, written] of sentences.entries()) {
      const sentence = withoutOwnName(written, this.name);
      this.isPrivate ||= isPrivateLine(sentence) || this.isOverAt(written);
      if (this.isPrivate) continue;
      const whole = joinSentences([this.leadIn, sentence]);
      this.leadIn = whole.length <= SHORT_SENTENCE_CHARS ? whole : '';
      if (!this.leadIn) await this.saySentence(whole, more || n < sentences.length - 1);
    }
  }

  private async saySentence(sentence: string, more: boolean): Promise<void> {
    if (this.isOllama && this.gate.kept >= OLLAMA_MAX_SENTENCES) return;
    if (this.gate.admit(sentence)) await this.say(sentence, more);
  }
}
