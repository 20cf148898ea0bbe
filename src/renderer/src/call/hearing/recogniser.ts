import { kez } from '../../link/kez';
import type { ToRecogniser, Transcribe } from './types';

const LOAD_WITHIN_MS = 180_000;

type FromRecogniser =
  | { type: 'progress'; percent: number }
  | { type: 'ready' }
  | { type: 'init-error'; message: string }
  | { type: 'transcript'; id: number; text: string };

/** English has a model of its own, which understands more. */
export const modelFor = (language: string) =>
  language === 'en' ? 'onnx-community/whisper-tiny.en' : 'onnx-community/whisper-tiny';

/** Understands speech on this device, in a thread of its own. */
export interface Recogniser {
  /** Rejects where the model can't be had or loaded. */
  readonly ready: Promise<void>;
  readonly transcribe: Transcribe;
  stop(): void;
}

const named = (name: string, message: string) => Object.assign(new Error(message), { name });

export function startRecogniser(
  language: string,
  onProgress: (percent: number) => void = () => {},
): Recogniser {
  const worker = new Worker(new URL('./recogniser.worker.ts', import.meta.url), { type: 'module' });
  const waiting = new Map<number, (text: string) => void>();
  const post = (message: ToRecogniser, transfer: Transferable[] = []) =>
    worker.postMessage(message, transfer);
  let count = 0;

  const ready = new Promise<void>((resolve, reject) => {
    const late = setTimeout(
      () =>
        reject(
          named(
            'TimeoutError',
            'voice recognition took too long to download, check your connection and retry',
          ),
        ),
      LOAD_WITHIN_MS,
    );
    const end = (settle: () => void) => {
      clearTimeout(late);
      settle();
    };
    worker.onerror = () =>
      end(() => reject(named('WorkerLoadError', 'speech recognition worker failed to load')));
    worker.onmessage = ({ data }: MessageEvent<FromRecogniser>) => {
      if (data.type === 'progress') onProgress(Math.min(99, data.percent));
      if (data.type === 'ready') end(resolve);
      if (data.type === 'init-error') {
        end(() => reject(named('ModelLoadError', data.message || 'model load failed')));
      }
      if (data.type === 'transcript') {
        waiting.get(data.id)?.(data.text);
        waiting.delete(data.id);
      }
    };
  });
  // Whoever waits for it hears of a failure; a stopped one has nobody.
  ready.catch(() => {});
  void kez
    .speechRecogniserHubs()
    .catch(() => [])
    .then((hubs) => post({ type: 'init', model: modelFor(language), language, hubs }));

  return {
    ready,
    transcribe: (audio) =>
      new Promise((resolve) => {
        const id = ++count;
        waiting.set(id, resolve);
        post({ type: 'transcribe', id, audio }, [audio.buffer]);
      }),
    stop: () => worker.terminate(),
  };
}
