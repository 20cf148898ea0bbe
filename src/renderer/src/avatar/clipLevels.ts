import type { SpeechSample } from '#shared/faces/mouth';

/** Called with the current sound of a companion's speech, and with `null` when a clip ends. */
type Listener = (characterId: string, sample: SpeechSample | null) => void;

const listeners = new Set<Listener>();

export function subscribeClipLevels(listener: Listener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const isVoiceWatched = () => listeners.size > 0;

export function reportClipLevels(characterId: string, sample: SpeechSample | null): void {
  for (const listener of listeners) listener(characterId, sample);
}
