import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { Character } from '#shared/character';
import { kez } from '../../link/kez';
import { useUser } from '../../stores/authStore';
import { useIsFirstMoment } from '../../tour/firstMomentStore';

const KEY_BASE = 'kez.regenHintSeen.v1';
const SHOW_DELAY_MS = 700;

type Ending = 'close' | 'outside' | 'regenerate';

interface Offer {
  companion: Character;
  /** How often she can still be drawn anew; 0 where she can't be. */
  left: number;
  /** The button that the hint is about. */
  button: RefObject<HTMLElement | null>;
}

/** Tells each account once, after a moment of quiet, that a picture needn't stay as it is. */
export function useRegenHint({ companion, left, button }: Offer) {
  const user = useUser();
  const [shown, setShown] = useState<{ since: number; left: number } | null>(null);
  const isFirstMoment = useIsFirstMoment();
  const key = user && left > 0 && !isFirstMoment ? `${KEY_BASE}.${user.id}` : null;
  const character_kind = companion.kind;

  const show = useEffectEvent((key: string) => {
    localStorage.setItem(key, '1');
    setShown({ since: Date.now(), left });
    kez.track('regen_hint_shown', { character_kind, regens_left: left });
  });
  useEffect(() => {
    const element = button.current;
    if (!key || !element || localStorage.getItem(key) === '1') return;
    let timer: ReturnType<typeof setInterval> | undefined;
    const look = () => {
      // Behind a dialog it waits on.
      if (element.closest('[inert]')) return;
      clearInterval(timer);
      observer.disconnect();
      show(key);
    };
    const observer = new IntersectionObserver(([seen]) => {
      clearInterval(timer);
      if (seen?.isIntersecting) timer = setInterval(look, SHOW_DELAY_MS);
    });
    observer.observe(element);
    return () => {
      clearInterval(timer);
      observer.disconnect();
    };
  }, [key, button]);

  const end = (how: Ending) => {
    if (!shown) return;
    setShown(null);
    if (how === 'regenerate') {
      kez.track('regen_hint_regenerate_clicked', { character_kind, regens_left: shown.left });
    }
    kez.track('regen_hint_dismissed', { how, visible_ms: Date.now() - shown.since });
  };
  const leave = useEffectEvent(() => end('outside'));
  useEffect(() => () => leave(), []);

  return { shown: shown !== null, end };
}
