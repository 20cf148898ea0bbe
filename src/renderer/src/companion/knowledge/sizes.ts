import type { KnowledgeText } from './KnowledgeDropZone';

const encoder = new TextEncoder();

/** What texts take in UTF-8, as they are stored. */
export const bytesOf = (texts: readonly KnowledgeText[]): number =>
  texts.reduce((sum, { content }) => sum + encoder.encode(content).length, 0);

/** As sizes are shown: what is there at all counts as one. */
export const kilobytes = (bytes: number): number => Math.max(1, Math.round(bytes / 1024));
