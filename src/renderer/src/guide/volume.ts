import { useEffect, useState } from 'react';
import { clamp } from '#shared/numbers';

const STORAGE_KEY = 'kez.onboard.voice';

/** The guide's volume, which is kept while she is muted. */
export interface VoicePrefs {
  volume: number;
  muted: boolean;
}

const DEFAULT_PREFS: VoicePrefs = { volume: 0.85, muted: false };

export function loadVoicePrefs(): VoicePrefs {
  try {
    const { volume, muted } = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}');
    if (!Number.isFinite(volume) || typeof muted !== 'boolean') return DEFAULT_PREFS;
    return { volume: clamp(volume, 0, 1), muted };
  } catch {
    return DEFAULT_PREFS;
  }
}

export function useVoicePrefs() {
  const [prefs, setPrefs] = useState(loadVoicePrefs);
  useEffect(() => {
    try {
      localStorage.setItem(STORAGE_KEY, JSON.stringify(prefs));
    } catch {
      // If it can't be stored, the volume lasts until the scene ends.
    }
  }, [prefs]);
  return { prefs, setPrefs, volume: prefs.muted ? 0 : prefs.volume };
}
