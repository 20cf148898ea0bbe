import { type RefObject, useEffect } from 'react';
import { roomHost } from './roomHost';

const VOICE_FRESH_MS = 250;
const SHUT = 0.05;

let voice = { level: 0, at: Number.NEGATIVE_INFINITY };
let syllable = 0;

/** How far the mouth is open. Without a voice, it follows invented syllables. */
export const mouth: RefObject<number> = {
  get current() {
    return performance.now() - voice.at < VOICE_FRESH_MS ? voice.level : syllable;
  },
};

export function followCompanionVoice(): void {
  roomHost.onLevel((level) => {
    voice = { level, at: performance.now() };
  });
}

/** Moves the mouth in the rhythm of speech while `isTalking`. */
export function useSyllables(isTalking: boolean): void {
  useEffect(() => {
    if (!isTalking) return;
    let timer: ReturnType<typeof setTimeout>;
    const open = () => {
      syllable = 0.35 + 0.5 * Math.random();
      timer = setTimeout(shut, 120 + 100 * Math.random());
    };
    const shut = () => {
      syllable = SHUT;
      timer = setTimeout(open, 50 + 70 * Math.random());
    };
    open();
    return () => {
      clearTimeout(timer);
      syllable = 0;
    };
  }, [isTalking]);
}
