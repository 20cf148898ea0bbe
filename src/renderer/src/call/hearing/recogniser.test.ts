import { afterEach, expect, test, vi } from 'vitest';
import { startRecogniser } from './recogniser';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a download may take any time while it grows, but at most three minutes without', async () => {
  vi.useFakeTimers();
  const worker = { postMessage() {}, onmessage: (_event: { data: object }) => {} };
  vi.stubGlobal(
    'Worker',
    vi.fn(function create() {
      return worker;
    }),
  );
  const failed = vi.fn();
  startRecogniser('en').ready.catch(failed);
  for (let percent = 1; percent < 10; percent++) {
    await vi.advanceTimersByTimeAsync(170_000);
    worker.onmessage({ data: { type: 'progress', percent } });
  }
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(180_000);
  expect(failed).toHaveBeenCalledWith(expect.objectContaining({ name: 'TimeoutError' }));
});

test('a sound that can’t be recognised isn’t taken for silence', async () => {
  const worker = {
    postMessage() {},
    onmessage: (_event: { data: object }) => {},
    onerror: (_event: { message: string }) => {},
  };
  vi.stubGlobal(
    'Worker',
    vi.fn(function create() {
      return worker;
    }),
  );
  const { transcribe } = startRecogniser('en');
  const heard = transcribe(new Float32Array(1));
  worker.onmessage({ data: { type: 'transcript', id: 1, text: '', error: 'out of memory' } });
  await expect(heard).rejects.toThrow('out of memory');
  const unanswered = transcribe(new Float32Array(1));
  worker.onerror({ message: 'unreachable' });
  await expect(unanswered).rejects.toThrow('unreachable');
});

test('a download that continues after an interruption reports all its progress', async () => {
  const steps = [
    { file: 'decoder', loaded: 10_000_000, total: 10_000_000 },
    { file: 'encoder', loaded: 1_000_000, total: 30_000_000 },
    { file: 'encoder', loaded: 2_000_000, total: 30_000_000 },
  ];
  vi.doMock('@huggingface/transformers', () => ({
    env: { backends: { onnx: {} } },
    async pipeline(
      _task: string,
      _model: string,
      options: { progress_callback(step: object): void },
    ) {
      for (const step of steps) options.progress_callback({ status: 'progress', ...step });
    },
  }));
  const listen = vi.fn();
  const post = vi.fn();
  vi.stubGlobal('addEventListener', listen);
  vi.stubGlobal('postMessage', post);
  await import('./recogniser.worker');
  await listen.mock.calls[0]?.[1]({ data: { type: 'init', model: 'whisper', language: 'en' } });
  expect(post.mock.calls.flat()).toEqual([
    ...[100, 28, 30].map((percent) => ({ type: 'progress', percent })),
    { type: 'ready' },
  ]);
});
