/** The parts of the speech engine that Kez uses. */
declare module 'sherpa-onnx-node' {
  interface Sound {
    samples: Float32Array;
    sampleRate: number;
  }

  export class OfflineTts {
    static createAsync(config: object): Promise<OfflineTts>;
    generateAsync(line: {
      text: string;
      sid: number;
      speed: number;
      /** Electron doesn't support external buffers. */
      enableExternalBuffer: false;
    }): Promise<Sound>;
  }

  export class OfflineRecognizer {
    static createAsync(config: object): Promise<OfflineRecognizer>;
    createStream(): { acceptWaveform(sound: Sound): void };
    decodeAsync(stream: object): Promise<{ text: string; lang?: string }>;
  }

  /** Import the default export: Node can't detect the named ones. */
  const engine: { OfflineTts: typeof OfflineTts; OfflineRecognizer: typeof OfflineRecognizer };
  export default engine;
}
