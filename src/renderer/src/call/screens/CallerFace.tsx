import { type CSSProperties, useEffect, useRef } from 'react';
import { subscribeClipLevels } from '../../avatar/clipLevels';
import { PixelPortrait } from '../../components/PixelPortrait';
import { UserFace } from '../../components/UserFace';
import styles from './CallerFace.module.css';
import type { Caller } from './callers';

export type CallerMood = 'ringing' | 'speaking' | 'listening' | 'thinking' | 'quiet' | 'still';

interface CallerFaceProps {
  caller: Caller;
  size: number;
  mood: CallerMood;
}

/** A companion's face on a call, with a sign of what she is doing. */
export function CallerFace({ caller: { id, name, character }, size, mood }: CallerFaceProps) {
  const face = useRef<HTMLSpanElement>(null);
  const isSpeaking = mood === 'speaking';
  useEffect(() => {
    const { style } = face.current ?? {};
    if (!isSpeaking || !style) return;
    const stop = subscribeClipLevels((speaker, sample) => {
      if (speaker === id) style.setProperty('--level', (sample?.level ?? 0).toFixed(2));
    });
    return () => {
      stop();
      style.removeProperty('--level');
    };
  }, [id, isSpeaking]);
  const seed = id + name;
  return (
    <span
      ref={face}
      className={styles.face}
      data-mood={mood}
      style={{ '--size': `${size}px` } as CSSProperties}
    >
      {character ? (
        <PixelPortrait
          seed={seed}
          size={size}
          portraitImage={character.portrait_image}
          className={styles.picture}
          aria-hidden
        />
      ) : (
        <UserFace className={styles.picture} picture={null} size={size} />
      )}
      {mood === 'thinking' && <i className={styles.dots} />}
    </span>
  );
}
