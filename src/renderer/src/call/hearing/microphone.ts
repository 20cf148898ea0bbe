import workletUrl from './capture.worklet.ts?worker&url';
import { inStage } from './setupStage';

export const SAMPLE_RATE = 16_000;
/** In this time the last samples are through. */
const CLOSING_MS = 500;

/** A microphone that is open, and heard by nobody yet. */
export interface Microphone {
  /** Hands on what it hears, in frames of 2048 samples. */
  listen(onFrame: (frame: Float32Array) => void): Promise<void>;
  close(): void;
}

/** `onLost` is called when somebody unplugs it. */
export async function openMicrophone(
  onLost: () => void,
  signal?: AbortSignal,
): Promise<Microphone> {
  const stream = await inStage('mic_capture', () =>
    navigator.mediaDevices.getUserMedia({
      audio: {
        channelCount: 1,
        echoCancellation: true,
        noiseSuppression: true,
        autoGainControl: false,
      },
    }),
  );
  for (const track of stream.getTracks()) track.addEventListener('ended', onLost);
  let context: AudioContext | undefined;
  let endCapture = () => {};
  const close = () => {
    for (const track of stream.getTracks()) track.stop();
    endCapture();
    // What still runs when its context closes is kept for good.
    setTimeout((it) => void it?.close().catch(() => {}), CLOSING_MS, context);
    context = undefined;
    signal?.removeEventListener('abort', close);
  };
  if (signal?.aborted) close();
  signal?.addEventListener('abort', close);

  return {
    close,
    listen: (onFrame) =>
      inStage('audio_graph', async () => {
        signal?.throwIfAborted();
        // Nobody waits for what it plays. In longer pieces, it wakes the processor less often.
        context = new AudioContext({ sampleRate: SAMPLE_RATE, latencyHint: 'playback' });
        await context.audioWorklet.addModule(workletUrl);
        signal?.throwIfAborted();
        const source = new MediaStreamAudioSourceNode(context, { mediaStream: stream });
        const capture = new AudioWorkletNode(context, 'kez-vad-capture', {
          numberOfInputs: 1,
          numberOfOutputs: 1,
          channelCount: 1,
          channelCountMode: 'explicit',
        });
        capture.port.onmessage = ({ data }: MessageEvent<Float32Array>) => onFrame(data);
        // Only a graph that ends at the loudspeaker runs.
        source
          .connect(capture)
          .connect(new GainNode(context, { gain: 0 }))
          .connect(context.destination);
        endCapture = () => {
          source.disconnect();
          capture.port.onmessage = null;
          capture.port.postMessage('end');
        };
      }),
  };
}
