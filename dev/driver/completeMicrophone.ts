import type { Page } from 'playwright-core';

/**
 * Lets a page hear its microphone completely on a busy machine. There, an `AudioContext` isn't
 * called in time, and loses up to a tenth of the sound. Call it before the page opens a microphone.
 */
export const hearCompletely = (page: Page): Promise<void> => page.evaluate(bypassContext);

// This function runs in the page, so it can't use names from this file.
function bypassContext(): void {
  const FRAME_SAMPLES = 2048;
  const recorders = new WeakMap<AudioNode, (stream: MediaStream, input: number) => void>();

  /** Passes on the sound of a track without an `AudioContext`. */
  const follow = async (stream: MediaStream, rate: number, hear: (sample: number) => void) => {
    const [track] = stream.getAudioTracks() as MediaStreamAudioTrack[];
    if (!track) return;
    const init = { track, maxBufferSize: 1000 };
    const reader = new MediaStreamTrackProcessor(init).readable.getReader();
    for (;;) {
      const { value: sound } = await reader.read();
      if (!sound) return;
      const samples = new Float32Array(sound.numberOfFrames);
      sound.copyTo(samples, { planeIndex: 0, format: 'f32-planar' });
      const step = sound.sampleRate / rate;
      sound.close();
      for (let i = 0; i < samples.length; i += step) {
        const part = samples.subarray(i, i + step);
        hear(part.reduce((sum, sample) => sum + sample, 0) / part.length);
      }
    }
  };

  window.AudioWorkletNode = class extends AudioWorkletNode {
    constructor(context: BaseAudioContext, name: string, options?: AudioWorkletNodeOptions) {
      super(context, name, options);
      if (name !== 'kez-vad-capture') return;
      this.port.close();
      const { port1, port2 } = new MessageChannel();
      Object.defineProperty(this, 'port', { value: port1 });
      const heard: [number[], number[]] = [[], []];
      recorders.set(this, (stream, input) => {
        void follow(stream, context.sampleRate, (sample) => {
          heard[input === 1 ? 1 : 0].push(sample);
          if (input === 1 || heard[0].length < FRAME_SAMPLES) return;
          const frames = heard.map((samples) => {
            const frame = new Float32Array(FRAME_SAMPLES);
            frame.set(samples.splice(0, FRAME_SAMPLES));
            return frame;
          });
          port2.postMessage(frames);
        });
      });
    }
  };
  const { connect } = AudioNode.prototype;
  AudioNode.prototype.connect = function (this: AudioNode, to: AudioNode, ...ports: number[]) {
    if (this instanceof MediaStreamAudioSourceNode) {
      recorders.get(to)?.(this.mediaStream, ports[1] ?? 0);
    }
    return Reflect.apply(connect, this, [to, ...ports]);
  } as typeof connect;
}
