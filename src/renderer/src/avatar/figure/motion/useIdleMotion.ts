import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import type { IdleConfig } from './config';
import { IdleMotion, type IdleOptions } from './IdleMotion';

interface IdleMotionOptions extends Omit<IdleOptions, 'level'> {
  enabled: boolean;
  config?: Partial<IdleConfig>;
  levelRef?: RefObject<number | null | undefined>;
}

/** Animates the figure in `body`. The returned function starts a walk. */
export function useIdleMotion(
  stage: RefObject<HTMLElement | null>,
  body: RefObject<HTMLElement | null>,
  options: IdleMotionOptions,
): { forceWalk: (awayMs?: number) => boolean } {
  const { enabled, config = {}, fps, height } = options;
  const motion = useRef<IdleMotion>(undefined);
  const currentOptions = useEffectEvent(() => ({ ...options, level: options.levelRef?.current }));
  const settings = JSON.stringify(config);

  useEffect(() => {
    // New settings start from the seat, even if the companion was away.
    currentOptions().onPhase('seated');
    if (!enabled || !stage.current || !body.current) return;
    const started = new IdleMotion(
      stage.current,
      body.current,
      currentOptions,
      JSON.parse(settings),
    );
    motion.current = started;
    return () => {
      motion.current = undefined;
      started.end();
    };
  }, [enabled, settings, stage, body]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: `refresh` reads the values itself
  useEffect(() => motion.current?.refresh(), [fps, height]);

  return { forceWalk: (awayMs) => motion.current?.walkAway(awayMs) ?? false };
}
