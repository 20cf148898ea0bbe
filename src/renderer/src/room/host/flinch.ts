import { useEffect, useEffectEvent } from 'react';
import { roomHost } from './roomHost';

const FLINCH_MS = 280;
/** A press has been answered by the time that it turns out to be a click. */
const PRESS_COVERS_CLICK_MS = 1500;

const SQUASH = [{ scale: '1' }, { scale: '1.005 0.99', offset: 0.35 }, { scale: '1' }];

/** Has her give way a little under a press or a click; `find` gives her figure while it is drawn. */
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
    const ends = [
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
      for (const end of ends) end();
      running?.cancel();
    };
  }, []);
}
