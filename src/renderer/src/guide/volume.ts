import { useEffect, useState } from 'react';
import { clamp } from '#shared/numbers';

const KEY = 'kez.onboard.voice';

/** How loud the guide is. Muted, she knows how loud she was. */
export interface VoicePrefs {
  volume: number;
  muted: boolean;
}

const USUAL: VoicePrefs = { volume: 0.85, muted: false };

export function loadVoicePrefs(): VoicePrefs {
  try {
    const { volume, muted } = JSON.parse(localStorage.getItem(KEY) ?? '{}');
    if (!Number.isFinite(volume) || typeof muted !== 'boolean') return USUAL;
    return { volume: clamp(volume, 0, 1), muted };
  } catch {
    return USUAL;
  }
}

export function useVoicePrefs() {
  const [prefs, setPrefs] = useState(loadVoicePrefs);
  useEffect(() => {
    try {
      localStorage.setItem(KEY, JSON.stringify(prefs));
    } catch {
      // It lasts until the scene ends.
    }
  }, [prefs]);
  return { prefs, setPrefs, volume: prefs.muted ? 0 : prefs.volume };
}
