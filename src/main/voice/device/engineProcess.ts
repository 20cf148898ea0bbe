import type { OfflineRecognizer, OfflineTts } from 'sherpa-onnx-node';
import type { Answer, Job, Results } from './jobs';

// Runs in a separate process, because a broken model may crash it. See `engine.ts`.

const loadRuntime = async () => {
  try {
    return (await import('sherpa-onnx-node')).default;
  } catch (error) {
    const detail = (error as Error).message;
    throw new Error(`SPEECH_RUNTIME_FAILED: the speech engine can't be loaded: ${detail}`);
  }
};

/**
 * Returns a function that calls `make` once for the same settings. It tries again after a failure.
 */
function cached<T>(make: (settings: object) => Promise<T>): (settings: object) => Promise<T> {
  const cache = new Map<string, Promise<T>>();
  return (settings) => {
    const key = JSON.stringify(settings);
    const value = cache.get(key) ?? make(settings);
    cache.set(key, value);
    value.catch(() => cache.delete(key));
    return value;
  };
}

const speaker = cached<OfflineTts>(async (settings) =>
  (await loadRuntime()).OfflineTts.createAsync(settings),
);
const listener = cached<OfflineRecognizer>(async (settings) =>
  (await loadRuntime()).OfflineRecognizer.createAsync(settings),
);

async function run(job: Job): Promise<Results[Job['kind']]> {
  if (job.kind === 'speak') {
    const { text, speaker: sid, speed } = job;
    const engine = await speaker(job.engine);
    return engine.generateAsync({ text, sid, speed, enableExternalBuffer: false });
  }
  const engine = await listener(job.engine);
  const stream = engine.createStream();
  stream.acceptWaveform(job.sound);
  const { text, lang } = await engine.decodeAsync(stream);
  return { text, lang };
}

const answer = (message: Answer) => process.parentPort.postMessage(message);

process.parentPort.on('message', ({ data: { id, job } }: { data: { id: number; job: Job } }) => {
  run(job).then(
    (result) => answer({ id, result }),
    (error: Error) => answer({ id, error: error.message }),
  );
});
process.parentPort.postMessage('ready');
