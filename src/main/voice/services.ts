import { createHash } from 'node:crypto';
import { address } from '../llm/catalogue';

export const elevenLabsUrl = address('KEZ_ELEVENLABS_URL', 'https://api.elevenlabs.io');
export const fishUrl = address('KEZ_FISH_URL', 'https://api.fish.audio');

/** Returns the start of a hash. It identifies a text without revealing it. */
export const printOf = (text: string): string =>
  createHash('sha256').update(text).digest('hex').slice(0, 16);

/** Identifies a voice and its key without revealing the key. */
export const voiceWithKey = (key: string, voiceId: string): string => `${printOf(key)}:${voiceId}`;
