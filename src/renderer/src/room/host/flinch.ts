import { useEffect, useEffectEvent } from 'react';
import { roomHost } from './roomHost';

const FLINCH_MS = 280;
/** Ignore the click that belongs to an answered press. */
const PRESS_COVERS_CLICK_MS = 1500;

const SQUASH = [{ scale: '1' }, { scale: '1.005 0.99', offset: 0.35 }, { scale: '1' }];

/**
 * Squeezes the companion a little when she is pressed or clicked. `find` returns her figure while
 * it is drawn.
 */
export function useFlinch(find: () => Element | null | undefined): void {
  const figure = useEffectEvent(find);
  useEffect(() => {
    let [pressedAt, flinchedAt] = [Number.NEGATIVE_INFINITY, Number.NEGATIVE_INFINITY];
    let running: Animation | undefined;
    const flinch = (now: number) => {
      const element = figure();
      if (!element || now - flinchedAt < FLINCH_MS) return;
      flinchedAt = now;
      running = element.animate(SQUASH, { duration: FLINCH_MS, easing: 'ease-in-out' });
    };
    const unsubscribers = [
      roomHost.onPress(() => {
        pressedAt = performance.now();
        flinch(pressedAt);
      }),
      roomHost.onPoke((kind) => {
        const now = performance.now();
        if (kind === 'click' && now - pressedAt >= PRESS_COVERS_CLICK_MS) flinch(now);
      }),
    ];
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe();
      running?.cancel();
    };
  }, []);
}
