import workletUrl from './capture.worklet.ts?worker&url';
import { inStage } from './setupStage';

export const SAMPLE_RATE = 16_000;
/** By then, the last samples have been processed. */
const CLOSING_MS = 500;

/**
 * Called with 2048 samples. `direct` is the same sound before the browser has cancelled echoes and
 * noise, if it is recorded.
 */
type OnFrame = (frame: Float32Array, direct?: Float32Array) => void;

/** An open microphone. Nothing is recorded before `listen`. */
export interface Microphone {
  listen(onFrame: OnFrame): Promise<void>;
  /** Stops recording the direct sound. */
  closeDirect(): void;
  close(): void;
}

const capture = (isProcessed: boolean) =>
  navigator.mediaDevices.getUserMedia({
    audio: {
      channelCount: 1,
      echoCancellation: isProcessed,
      noiseSuppression: isProcessed,
      autoGainControl: false,
    },
  });

const stopTracks = (stream: MediaStream | null) => {
  for (const track of stream?.getTracks() ?? []) track.stop();
};

/** Opens the microphone. `onLost` is called if it is unplugged. */
export async function openMicrophone(
  onLost: () => void,
  signal?: AbortSignal,
): Promise<Microphone> {
  const stream = await inStage('mic_capture', () => capture(true));
  for (const track of stream.getTracks()) track.addEventListener('ended', onLost);
  let context: AudioContext | undefined;
  let endCapture = () => {};
  // The call works without the direct sound, so ignore errors.
  const direct = capture(false).catch(() => null);
  const closeDirect = () => void direct.then(stopTracks);
  const close = () => {
    stopTracks(stream);
    closeDirect();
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
    closeDirect,
    listen: (onFrame) =>
      inStage('audio_graph', async () => {
        signal?.throwIfAborted();
        // Nothing is played, so use large buffers, which wake the processor less often.
        context = new AudioContext({ sampleRate: SAMPLE_RATE, latencyHint: 'playback' });
        await context.audioWorklet.addModule(workletUrl);
        signal?.throwIfAborted();
        const source = new MediaStreamAudioSourceNode(context, { mediaStream: stream });
        const recorder = new AudioWorkletNode(context, 'kez-vad-capture', {
          numberOfInputs: 2,
          numberOfOutputs: 1,
          channelCount: 1,
          channelCountMode: 'explicit',
        });
        let directSource: MediaStreamAudioSourceNode | undefined;
        recorder.port.onmessage = ({ data }: MessageEvent<[Float32Array, Float32Array]>) => {
          const [frame, other] = data;
          onFrame(frame, directSource?.mediaStream.active ? other : undefined);
        };
        // Audio nodes run only if they are connected to the output.
        source
          .connect(recorder)
          .connect(new GainNode(context, { gain: 0 }))
          .connect(context.destination);
        void direct.then((mediaStream) => {
          if (!mediaStream?.active || !context) return;
          directSource = new MediaStreamAudioSourceNode(context, { mediaStream });
          directSource.connect(recorder, 0, 1);
        });
        endCapture = () => {
          source.disconnect();
          directSource?.disconnect();
          recorder.port.onmessage = null;
          recorder.port.postMessage('end');
        };
      }),
  };
}
