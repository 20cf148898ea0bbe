/** Sends the samples of both inputs to the page in frames of this length. */
const FRAME_SAMPLES = 2048;

declare class AudioWorkletProcessor {
  readonly port: MessagePort;
}
declare function registerProcessor(
  name: string,
  processor: new () => AudioWorkletProcessor & { process(inputs: Float32Array[][]): boolean },
): void;

registerProcessor(
  'kez-vad-capture',
  class extends AudioWorkletProcessor {
    private frames = [new Float32Array(FRAME_SAMPLES), new Float32Array(FRAME_SAMPLES)] as const;
    private filled = 0;
    private isOver = false;

    constructor() {
      super();
      this.port.onmessage = () => {
        this.isOver = true;
      };
    }

    process([main, second]: Float32Array[][]): boolean {
      const samples = main?.[0] ?? [];
      for (let i = 0; i < samples.length; i++) {
        const [frame, other] = this.frames;
        frame[this.filled] = samples[i] ?? 0;
        other[this.filled++] = second?.[0]?.[i] ?? 0;
        if (this.filled < FRAME_SAMPLES) continue;
        this.port.postMessage(this.frames, [frame.buffer, other.buffer]);
        this.frames = [new Float32Array(FRAME_SAMPLES), new Float32Array(FRAME_SAMPLES)];
        this.filled = 0;
      }
      return !this.isOver;
    }
  },
);
