import type { KnowledgeText } from './KnowledgeDropZone';

const encoder = new TextEncoder();

/** Returns the size of texts in UTF-8, as they are stored. */
export const bytesOf = (texts: readonly KnowledgeText[]): number =>
  texts.reduce((sum, { content }) => sum + encoder.encode(content).length, 0);

/** Returns a size for display, at least 1. */
export const kilobytes = (bytes: number): number => Math.max(1, Math.round(bytes / 1024));
