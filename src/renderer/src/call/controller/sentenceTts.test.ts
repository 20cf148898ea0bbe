import { expect, test, vi } from 'vitest';
import type { SpeechStreamOptions } from '../audio/types';
import { createSentenceTts } from './sentenceTts';

function speaker(synthesize = async () => new Uint8Array(1)) {
  const slots: { text: string; fate: string; options: SpeechStreamOptions }[] = [];
  const queue = {
    enqueueStream(_: string, text: string, _rate = 1, options: SpeechStreamOptions = {}) {
      const slot = { text, fate: '', options };
      slots.push(slot);
      const set = (fate: string) => () => {
        slot.fate ||= fate;
      };
      return { push() {}, end: set('made'), fail: set('failed') };
    },
  };
  const ask = vi.fn(synthesize);
  const life = { isCurrent: true };
  return { slots, ask, life, speak: createSentenceTts(queue, ask, () => life.isCurrent) };
}

const line = { characterId: 'juk', text: ' One is here.  Two is there. ', prev: 'Zero.' };
const fates = (slots: { fate: string }[]) => slots.map(({ fate }) => fate);

test('speech is made sentence by sentence, and a line is done after its last sentence', async () => {
  const { slots, ask, speak } = speaker();
  const onDone = vi.fn();
  void speak(line, { onDone });
  const last = speak({ ...line, text: 'Three.', more: true });
  expect(slots.map(({ text }) => text)).toEqual(['One is here.', 'Two is there.', 'Three.']);
  await last;
  expect(ask.mock.calls.flat()).toEqual([
    { characterId: 'juk', text: 'One is here.', prev: 'Zero.', more: true },
    { characterId: 'juk', text: 'Two is there.', prev: 'One is here.' },
    { characterId: 'juk', text: 'Three.', prev: 'Zero.', more: true },
  ]);
  slots[0]?.options.onDone?.(true);
  expect(onDone).not.toHaveBeenCalled();
  slots[1]?.options.onDone?.(true);
  expect(onDone).toHaveBeenCalledExactlyOnceWith(true);
});

test('if one sentence fails or is cut off, the rest of its line is dropped', async () => {
  const cut = speaker();
  const onDone = vi.fn();
  const made = cut.speak(line, { onDone });
  cut.slots[0]?.options.onDone?.(false);
  await made;
  expect(fates(cut.slots)).toEqual(['failed', 'failed']);
  expect(onDone).toHaveBeenCalledExactlyOnceWith(false);

  const broken = speaker(() => Promise.reject(new Error('no voice')));
  const onError = vi.fn();
  await broken.speak(line, { onError });
  expect(onError).toHaveBeenCalledOnce();
  expect(fates(broken.slots)).toEqual(['failed', 'failed']);

  const over = speaker();
  over.life.isCurrent = false;
  await over.speak(line);
  expect(over.ask).not.toHaveBeenCalled();
  expect(fates(over.slots)).toEqual(['failed', 'failed']);
});
