import type { SpokenLine } from '#shared/voice/speech';
import type { AudioQueue, SpeechStream, SpeechStreamOptions } from '../audio/types';

type Options = Pick<SpeechStreamOptions, 'onDone' | 'stale' | 'isEarly'> & {
  rate?: number;
  /** Called when a sentence starts to play, or to be shown if it can't. */
  onBegin?: (isAudible: boolean, sentence: string) => void;
  onError?: (error: unknown) => void;
};

/**
 * Speaks lines sentence by sentence, for voices that return whole clips. One sentence plays while
 * the next is made. The returned function settles once the line's speech is made.
 */
export function createSentenceTts(
  queue: Pick<AudioQueue, 'enqueueStream'>,
  synthesize: (line: SpokenLine) => Promise<Uint8Array>,
  isCurrent: () => boolean,
) {
  let last: Promise<void> = Promise.resolve();

  return (line: SpokenLine, options: Options = {}): Promise<void> => {
    const { rate, onBegin, onDone, onError, ...rest } = options;
    const sentences = sentencesOf(line.text);
    const slots: SpeechStream[] = [];
    let remaining = sentences.length;
    let isDone = false;
    const failAll = () => {
      for (const slot of slots) slot.fail();
    };
    const finish = (completed: boolean) => {
      if (isDone) return;
      isDone = true;
      onDone?.(completed);
      // Wait a moment: the queue may be dropping these slots right now.
      if (!completed) queueMicrotask(failAll);
    };
    const onSentenceDone = (completed: boolean) => {
      remaining--;
      if (!completed || remaining === 0) finish(completed);
    };
    if (sentences.length === 0) finish(false);
    for (const [n, sentence] of sentences.entries()) {
      if (isDone) break;
      const slot = {
        ...rest,
        more: n < sentences.length - 1 || line.more,
        blob: true,
        onBegin: (isAudible: boolean) => onBegin?.(isAudible, sentence),
        onDone: onSentenceDone,
      };
      slots.push(queue.enqueueStream(line.characterId, sentence, rate, slot));
    }

    const speak = async () => {
      for (const [n, slot] of slots.entries()) {
        if (isDone || !isCurrent()) return finish(false);
        const audio = await synthesize({
          ...line,
          text: sentences[n] ?? '',
          prev: sentences[n - 1] ?? line.prev,
          more: n < sentences.length - 1 || line.more,
        });
        if (isDone || !isCurrent()) return finish(false);
        slot.push(audio);
        slot.end();
      }
    };
    last = last.then(speak).catch((error) => {
      if (!isDone && isCurrent()) onError?.(error);
      finish(false);
    });
    return last;
  };
}

const sentencesOf = (text: string): string[] =>
  [...new Intl.Segmenter(undefined, { granularity: 'sentence' }).segment(text)]
    .map(({ segment }) => segment.trim())
    .filter(Boolean);
