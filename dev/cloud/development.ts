import { type Cloud, startCloud } from './server';

/** The cloud of a development run: it answers at a human pace and keeps its state. */
export const startDevelopmentCloud = (): Promise<Cloud> =>
  startCloud({
    keepIn: '.cache/cloud.json',
    modelServer: 'http://127.0.0.1:11434',
    chunkMs: 60,
    log: (message) => console.log(`[cloud] ${message}`),
  });
