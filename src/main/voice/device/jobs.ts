export interface Sound {
  samples: Float32Array;
  sampleRate: number;
}

/** What the process of the speech engine does; `engine` holds the settings of its model. */
export type Job =
  | { kind: 'speak'; engine: object; text: string; speaker: number; speed: number }
  | { kind: 'hear'; engine: object; sound: Sound };

export interface Results {
  speak: Sound;
  hear: { text: string; lang?: string };
}

export type Answer = { id: number } & ({ result: Results[Job['kind']] } | { error: string });
