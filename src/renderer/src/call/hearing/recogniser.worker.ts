import { type AutomaticSpeechRecognitionPipeline, env, pipeline } from '@huggingface/transformers';
import runtimeUrl from 'onnxruntime-web/ort-wasm-simd-threaded.mjs?url';
import wasmUrl from 'onnxruntime-web/ort-wasm-simd-threaded.wasm?url';
import { SPEECH_MODEL } from '#shared/pages';
import { isInvented } from './invented';
import type { ToRecogniser } from './types';

/** Ignore smaller files in the progress: they load too fast. */
const LARGE_BYTES = 1_000_000;

/** System languages that Whisper knows by other codes. */
const WHISPER_CODES: Readonly<Record<string, string>> = { fil: 'tl', nb: 'no' };

const { wasm } = env.backends.onnx;
if (wasm) {
  wasm.wasmPaths = { mjs: runtimeUrl, wasm: wasmUrl };
  wasm.numThreads = 1;
}
env.allowLocalModels = false;
env.useWasmCache = false;
// The main process follows the system's proxy, and reaches servers that refuse pages.
env.fetch = (url, options) => fetch(`/${SPEECH_MODEL}${new URL(url).pathname}`, options);

let recognise = (_audio: Float32Array): Promise<string> =>
  Promise.reject(new Error('the model is not loaded'));

async function load({ model, language }: Extract<ToRecogniser, { type: 'init' }>) {
  const recogniser = await pipeline('automatic-speech-recognition', model, {
    dtype: 'q8',
    device: 'wasm',
    progress_callback: percentOf(),
  });
  recognise = (audio) => transcribe(recogniser, language, audio);
}

function percentOf() {
  const files = new Map<string, { loaded: number; total: number }>();
  return (step: { status: string; file?: string; loaded?: number; total?: number }) => {
    const { status, file = '', loaded = 0, total = 0 } = step;
    if (status !== 'progress' || total < LARGE_BYTES) return;
    files.set(file, { loaded, total });
    const sum = (key: 'loaded' | 'total') =>
      [...files.values()].reduce((bytes, size) => bytes + size[key], 0);
    const percent = Math.round((100 * sum('loaded')) / sum('total'));
    postMessage({ type: 'progress', percent });
  };
}

async function transcribe(
  recogniser: AutomaticSpeechRecognitionPipeline,
  language: string,
  audio: Float32Array,
): Promise<string> {
  const code = WHISPER_CODES[language] ?? language;
  // The model refuses languages that it doesn't know.
  const { lang_to_id: known } = recogniser.model.generation_config as { lang_to_id?: object };
  const isKnown = language !== 'en' && known && `<|${code}|>` in known;
  const options = isKnown ? { language: code, task: 'transcribe' } : {};
  const chunks = [await recogniser(audio, options)].flat();
  const text = chunks
    .map((chunk) => chunk.text)
    .join(' ')
    .replace(/\s+/g, ' ')
    .trim();
  return isInvented(text) ? '' : text;
}

addEventListener('message', async ({ data }: MessageEvent<ToRecogniser>) => {
  if (data.type === 'init') {
    await load(data).then(
      () => postMessage({ type: 'ready' }),
      (error) => postMessage({ type: 'init-error', message: String(error?.message ?? error) }),
    );
    return;
  }
  const { id, audio } = data;
  await recognise(audio).then(
    (text) => postMessage({ type: 'transcript', id, text }),
    (error) => postMessage({ type: 'transcript', id, text: '', error: String(error) }),
  );
});
