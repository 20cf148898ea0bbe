import type { OfflineRecognizer, OfflineTts } from 'sherpa-onnx-node';
import type { Answer, Job, Results } from './jobs';

// The entry of a process of its own, which a broken model may end: see `engine.ts`.

const loadRuntime = async () => {
  try {
    return (await import('sherpa-onnx-node')).default;
  } catch (error) {
    const detail = (error as Error).message;
    throw new Error(`SPEECH_RUNTIME_FAILED: the speech engine can't be loaded: ${detail}`);
  }
};

/** Makes each thing once for all who ask, and anew after a failure. */
function once<T>(make: (settings: object) => Promise<T>): (settings: object) => Promise<T> {
  const made = new Map<string, Promise<T>>();
  return (settings) => {
    const key = JSON.stringify(settings);
    const thing = made.get(key) ?? make(settings);
    made.set(key, thing);
    thing.catch(() => made.delete(key));
    return thing;
  };
}

const speaker = once<OfflineTts>(async (settings) =>
  (await loadRuntime()).OfflineTts.createAsync(settings),
);
const listener = once<OfflineRecognizer>(async (settings) =>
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
