/** What the speech engine offers, as far as it is used here. */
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
      /** Electron has no room for memory that isn't its own. */
      enableExternalBuffer: false;
    }): Promise<Sound>;
  }

  export class OfflineRecognizer {
    static createAsync(config: object): Promise<OfflineRecognizer>;
    createStream(): { acceptWaveform(sound: Sound): void };
    decodeAsync(stream: object): Promise<{ text: string; lang?: string }>;
  }

  /** Node finds none of the names by itself in it. */
  const engine: { OfflineTts: typeof OfflineTts; OfflineRecognizer: typeof OfflineRecognizer };
  export default engine;
}
