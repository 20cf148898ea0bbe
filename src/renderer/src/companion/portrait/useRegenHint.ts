import { type RefObject, useEffect, useEffectEvent, useState } from 'react';
import type { Character } from '#shared/character';
import { kez } from '../../link/kez';
import { useUser } from '../../stores/authStore';
import { useIsFirstMoment } from '../../tour/firstMomentStore';

const KEY_BASE = 'kez.regenHintSeen.v1';
const SHOW_DELAY_MS = 700;
/** Don't suggest a new picture for companions younger than this. */
const MIN_AGE_MS = 24 * 60 * 60 * 1000;

type Ending = 'close' | 'outside' | 'regenerate';

interface RegenHintOptions {
  companion: Character;
  /** How many new pictures can still be generated; 0 if none. */
  regensLeft: number;
  /** The button that the hint belongs to. */
  button: RefObject<HTMLElement | null>;
}

/** Shows a hint once per account that a new picture can be generated. */
export function useRegenHint({ companion, regensLeft, button }: RegenHintOptions) {
  const user = useUser();
  const [shown, setShown] = useState<{ since: number; regensLeft: number } | null>(null);
  const isFirstMoment = useIsFirstMoment();
  const isNew = Date.now() - Date.parse(companion.created) < MIN_AGE_MS;
  const key = user && regensLeft > 0 && !isFirstMoment && !isNew ? `${KEY_BASE}.${user.id}` : null;
  const character_kind = companion.kind;

  const show = useEffectEvent((key: string) => {
    localStorage.setItem(key, '1');
    setShown({ since: Date.now(), regensLeft });
    kez.track('regen_hint_shown', { character_kind, regens_left: regensLeft });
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
    // Start the delay again whenever a dialog opens or closes.
    const dialogs = new MutationObserver(wait);
    dialogs.observe(document.body, { attributeFilter: ['inert'], subtree: true });
    sight.observe(element);
    return end;
  }, [key, button]);

  const end = (how: Ending) => {
    if (!shown) return;
    setShown(null);
    if (how === 'regenerate') {
      kez.track('regen_hint_regenerate_clicked', { character_kind, regens_left: shown.regensLeft });
    }
    kez.track('regen_hint_dismissed', { how, visible_ms: Date.now() - shown.since });
  };
  const leave = useEffectEvent(() => end('outside'));
  useEffect(() => () => leave(), []);

  return { shown: shown !== null, end };
}
