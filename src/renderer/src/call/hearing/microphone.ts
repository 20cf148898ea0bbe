import workletUrl from './capture.worklet.ts?worker&url';
import { inStage } from './setupStage';

export const SAMPLE_RATE = 16_000;
/** By then, the last samples have been processed. */
const CLOSING_MS = 500;

/** An open microphone. Nothing is recorded before `listen`. */
export interface Microphone {
  /** Starts recording, and reports frames of 2048 samples. */
  listen(onFrame: (frame: Float32Array) => void): Promise<void>;
  close(): void;
}

/** Opens the microphone. `onLost` is called if it is unplugged. */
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
    // Wait before closing: nodes that still run when their context closes are never freed.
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
        // Nothing is played, so use large buffers, which wake the processor less often.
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
        // Audio nodes run only if they are connected to the output.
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
