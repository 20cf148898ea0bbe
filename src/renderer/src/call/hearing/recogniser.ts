import type { ToRecogniser, Transcribe } from './types';

/** The longest wait for progress. */
const STALL_MS = 180_000;

interface Transcript {
  text: string;
  /** Why recognition failed. */
  error?: string;
}

type FromRecogniser =
  | { type: 'progress'; percent: number }
  | { type: 'ready' }
  | { type: 'init-error'; message: string }
  | ({ type: 'transcript'; id: number } & Transcript);

/** English has its own model, which is more accurate. */
export const modelFor = (language: string) =>
  language === 'en' ? 'onnx-community/whisper-tiny.en' : 'onnx-community/whisper-tiny';

/** Recognises speech on this device, in a worker. */
export interface Recogniser {
  /** Rejects if the model can't be downloaded or loaded. */
  readonly ready: Promise<void>;
  readonly transcribe: Transcribe;
  stop(): void;
}

const namedError = (name: string, message: string) => Object.assign(new Error(message), { name });

export function startRecogniser(
  language: string,
  onProgress: (percent: number) => void = () => {},
): Recogniser {
  const worker = new Worker(new URL('./recogniser.worker.ts', import.meta.url), { type: 'module' });
  const pending = new Map<number, (transcript: Transcript) => void>();
  const post = (message: ToRecogniser, transfer: Transferable[] = []) =>
    worker.postMessage(message, transfer);
  let count = 0;

  const ready = new Promise<void>((resolve, reject) => {
    const giveUp = () =>
      reject(
        namedError(
          'TimeoutError',
          'voice recognition took too long to download, check your connection and retry',
        ),
      );
    let timer = setTimeout(giveUp, STALL_MS);
    const finish = (settle: () => void) => {
      clearTimeout(timer);
      settle();
    };
    worker.onerror = ({ message }) => {
      finish(() =>
        reject(namedError('WorkerLoadError', 'speech recognition worker failed to load')),
      );
      // A worker that has crashed answers nothing that it was asked before.
      for (const answer of pending.values()) answer({ text: '', error: message || 'crashed' });
      pending.clear();
    };
    worker.onmessage = ({ data }: MessageEvent<FromRecogniser>) => {
      if (data.type === 'progress') {
        clearTimeout(timer);
        timer = setTimeout(giveUp, STALL_MS);
        onProgress(Math.min(99, data.percent));
      }
      if (data.type === 'ready') finish(resolve);
      if (data.type === 'init-error') {
        finish(() => reject(namedError('ModelLoadError', data.message || 'model load failed')));
      }
      if (data.type === 'transcript') {
        pending.get(data.id)?.(data);
        pending.delete(data.id);
      }
    };
  });
  // Avoid an unhandled rejection if nobody awaits `ready`.
  ready.catch(() => {});
  post({ type: 'init', model: modelFor(language), language });

  return {
    ready,
    transcribe: (audio) =>
      new Promise((resolve, reject) => {
        const id = ++count;
        pending.set(id, ({ text, error }) => (error ? reject(new Error(error)) : resolve(text)));
        post({ type: 'transcribe', id, audio }, [audio.buffer]);
      }),
    stop: () => worker.terminate(),
  };
}
