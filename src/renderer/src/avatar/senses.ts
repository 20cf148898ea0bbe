import type { SpeechSample } from '#shared/faces/mouth';
import { kez } from '../link/kez';
import { subscribeClipLevels } from './clipLevels';

const SAMPLE_FRESH_MS = 160;
const CURSOR_FRESH_MS = 2000;

/** The companion's own voice and the pointer, for animating a face. */
export interface Senses {
  /** Returns the current sound; `undefined` during silence. */
  voice(): SpeechSample | undefined;
  /**
   * Returns the pointer's position from -1 to 1, to the right and upwards. `undefined` if it rests.
   */
  cursor(): { x: number; y: number } | undefined;
  end(): void;
}

/**
 * Starts following the voice and the pointer. `onVoice` is called for each sound, to wake a resting
 * face.
 */
export function openSenses(characterId: string, onVoice: () => void = () => {}): Senses {
  let voice = { sample: null as SpeechSample | null, at: 0 };
  let cursor: { x: number; y: number; at: number } | undefined;
  const endVoice = subscribeClipLevels((id, sample) => {
    if (id !== characterId) return;
    voice = { sample, at: performance.now() };
    onVoice();
  });
  const endCursor = kez.onAvatarOverlayCursor(({ x, y }) => {
    cursor = { x, y, at: performance.now() };
  });
  const isFresh = ({ at }: { at: number }, ms: number) => performance.now() - at < ms;
  return {
    voice: () => (voice.sample && isFresh(voice, SAMPLE_FRESH_MS) ? voice.sample : undefined),
    cursor: () => (cursor && isFresh(cursor, CURSOR_FRESH_MS) ? cursor : undefined),
    end() {
      endVoice();
      endCursor();
    },
  };
}
