import { useRef, useState } from 'react';
import type { LibraryVoice } from '#shared/voice/voices';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { sampleTrouble } from './sampleTrouble';
import { assetPathFor, CALMNESS_DEFAULT, PITCH_DEFAULT, type VoiceParams } from './sound';
import { type ClipSource, useClip } from './useClip';
import type { VoiceLists } from './useVoiceLists';

export type Samples = ReturnType<typeof useSamples>;

/** Plays samples of voices, tuned like the companion's, and keeps the last error. */
export function useSamples(
  { pool, own, language, hasSamples, noteNoSamples }: VoiceLists,
  found: readonly LibraryVoice[],
  { pitch = PITCH_DEFAULT, calmness = CALMNESS_DEFAULT }: VoiceParams,
) {
  const t = useT();
  const clip = useClip();
  const [trouble, setTrouble] = useState({ voiceId: '', text: '' });
  const fetched = useRef(new Map<string, Uint8Array>());
  const isTuned = calmness !== CALMNESS_DEFAULT;
  /** Tells whether the program includes a clip of this voice. */
  const isBundled = (voiceId: string) =>
    !isTuned && pool !== null && pool.some(({ id }) => id === voiceId);

  const once = (key: string, fetch: () => Promise<Uint8Array>) => async () => {
    const sound = fetched.current.get(key) ?? (await fetch());
    fetched.current.set(key, sound);
    return sound;
  };
  function sourcesOf(voiceId: string): ClipSource[] {
    const synth = once(`${voiceId}|${calmness}`, () => kez.voicePreview({ voiceId, calmness }));
    if (isTuned) return [synth];
    if (isBundled(voiceId)) return [assetPathFor(voiceId, language), synth];
    if (own?.voices.some((voice) => voice.id === voiceId && voice.hasPreview)) {
      return [once(`own|${voiceId}`, () => kez.voiceOwnPreview({ voiceId }))];
    }
    if (found.some((voice) => voice.voiceId === voiceId && voice.hasPreview)) {
      return [once(`lib|${voiceId}`, () => kez.voiceLibraryPreview({ voiceId }))];
    }
    return [synth];
  }
  /** Plays the sample of a voice, or stops it. */
  async function toggle(voiceId: string): Promise<void> {
    setTrouble({ voiceId, text: '' });
    try {
      await clip.toggle(voiceId, sourcesOf(voiceId), pitch);
    } catch (failure) {
      const text = sampleTrouble(failure, t);
      if (text === null) noteNoSamples();
      // Bundled clips need no account, so report a missing one even without a sign-in.
      const missing = isBundled(voiceId) ? t('Sample unavailable right now.') : '';
      setTrouble({ voiceId, text: text ?? missing });
    }
  }
  const canPlay = (voiceId: string) => hasSamples || isBundled(voiceId);
  return { clip, trouble, canPlay, toggle };
}
