import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import type { IdleConfig } from './config';
import { IdleMotion, type IdleOptions } from './IdleMotion';

interface IdleMotionOptions extends Omit<IdleOptions, 'level'> {
  enabled: boolean;
  config?: Partial<IdleConfig>;
  levelRef?: RefObject<number | null | undefined>;
}

/** Keeps the figure in `body` alive on its stage. The answer has her go for a walk now. */
export function useIdleMotion(
  stage: RefObject<HTMLElement | null>,
  body: RefObject<HTMLElement | null>,
  options: IdleMotionOptions,
): { forceWalk: (awayMs?: number) => boolean } {
  const { enabled, config = {}, fps, height } = options;
  const motion = useRef<IdleMotion>(undefined);
  const now = useEffectEvent(() => ({ ...options, level: options.levelRef?.current }));
  const settings = JSON.stringify(config);

  useEffect(() => {
    // Whoever was away with other settings is back.
    now().onPhase('seated');
    if (!enabled || !stage.current || !body.current) return;
    const started = new IdleMotion(stage.current, body.current, now, JSON.parse(settings));
    motion.current = started;
    return () => {
      motion.current = undefined;
      started.end();
    };
  }, [enabled, settings, stage, body]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads them itself.
  useEffect(() => motion.current?.refresh(), [fps, height]);

  return { forceWalk: (awayMs) => motion.current?.walkAway(awayMs) ?? false };
}
