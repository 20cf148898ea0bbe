import { createHash } from 'node:crypto';
import { address } from '../llm/catalogue';

export const elevenLabsUrl = address('KEZ_ELEVENLABS_URL', 'https://api.elevenlabs.io');
export const fishUrl = address('KEZ_FISH_URL', 'https://api.fish.audio');

/** The beginning of a hash: enough to tell things apart, and says nothing of them. */
export const printOf = (text: string): string =>
  createHash('sha256').update(text).digest('hex').slice(0, 16);

/** Names a voice together with the key that reaches it, without telling the key. */
export const voiceWithKey = (key: string, voiceId: string): string => `${printOf(key)}:${voiceId}`;
