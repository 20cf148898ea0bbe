import { afterEach, expect, test, vi } from 'vitest';
import type { SpeechChunk } from '#shared/voice/speech';
import { asStream } from './delivery';

afterEach(() => void vi.useRealTimers());

test('a stream that stalls ends with an error', async () => {
  vi.useFakeTimers();
  const ctrl = new AbortController();
  async function* speech() {
    yield Buffer.from('ab').subarray(1);
    await new Promise((_, fail) => {
      ctrl.signal.addEventListener('abort', () => fail(ctrl.signal.reason));
    });
  }
  const chunks: SpeechChunk[] = [];
  const delivery = asStream((chunk) => chunks.push(chunk));
  const stream = await delivery.audio({ body: speech(), ctrl });
  await vi.advanceTimersByTimeAsync(9_999);
  expect(chunks).toEqual([{ ...stream, chunk: new Uint8Array([98]) }]);
  await vi.advanceTimersByTimeAsync(1);
  expect(chunks[1]).toEqual({
    ...stream,
    error: expect.stringMatching(/^VOICE_TTS_FAILED: .*abort/),
  });
  expect(delivery.clip(new Uint8Array([1]))).not.toEqual(stream);
});
