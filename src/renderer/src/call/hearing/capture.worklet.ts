/** Sends the microphone's samples to the page in frames of this length. */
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
    private frame = new Float32Array(FRAME_SAMPLES);
    private filled = 0;
    private isOver = false;

    constructor() {
      super();
      this.port.onmessage = () => {
        this.isOver = true;
      };
    }

    process([inputs]: Float32Array[][]): boolean {
      for (const sample of inputs?.[0] ?? []) {
        this.frame[this.filled++] = sample;
        if (this.filled < FRAME_SAMPLES) continue;
        this.port.postMessage(this.frame, [this.frame.buffer]);
        this.frame = new Float32Array(FRAME_SAMPLES);
        this.filled = 0;
      }
      return !this.isOver;
    }
  },
);
