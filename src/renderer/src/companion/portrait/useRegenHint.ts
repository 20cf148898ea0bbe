import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { Character } from '#shared/character';
import { kez } from '../../link/kez';
import { useUser } from '../../stores/authStore';
import { useIsFirstMoment } from '../../tour/firstMomentStore';

const KEY_BASE = 'kez.regenHintSeen.v1';
const SHOW_DELAY_MS = 700;
/** So long nobody is asked whether they like somebody's looks. */
const ACQUAINTANCE_MS = 24 * 60 * 60 * 1000;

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
  const isNew = Date.now() - Date.parse(companion.created) < ACQUAINTANCE_MS;
  const key = user && left > 0 && !isFirstMoment && !isNew ? `${KEY_BASE}.${user.id}` : null;
  const character_kind = companion.kind;

  const show = useEffectEvent((key: string) => {
    localStorage.setItem(key, '1');
    setShown({ since: Date.now(), left });
    kez.track('regen_hint_shown', { character_kind, regens_left: left });
  });
  useEffect(() => {
    const element = button.current;
    if (!key || !element || localStorage.getItem(key) === '1') return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let isInSight = false;
    const end = () => {
      clearTimeout(timer);
      sight.disconnect();
      dialogs.disconnect();
    };
    const wait = () => {
      clearTimeout(timer);
      if (!isInSight || element.closest('[inert]')) return;
      timer = setTimeout(() => {
        end();
        show(key);
      }, SHOW_DELAY_MS);
    };
    const sight = new IntersectionObserver(([seen]) => {
      isInSight = seen?.isIntersecting === true;
      wait();
    });
    // Whatever opens over the page or closes there begins the wait anew.
    const dialogs = new MutationObserver(wait);
    dialogs.observe(document.body, { attributeFilter: ['inert'], subtree: true });
    sight.observe(element);
    return end;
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
