import { ease } from '../intro/curves';
import { entrance } from '../intro/introFrame';
import { AFTER } from '../intro/introTimes';

/** The same duration as at the end of the film, which blends into the desktop. */
export const entranceMs = (isReduced: boolean) => (isReduced ? 1200 : AFTER.clear - AFTER.lift);

const STEPS = 28;

/** Returns the animation of the companion's entrance, for a figure of this height in pixels. */
export function entranceKeyframes(height: number, isReduced: boolean): Keyframe[] {
  return Array.from({ length: STEPS + 1 }, (_, step) => {
    const progress = step / STEPS;
    const opacity = ease.soft(progress);
    if (isReduced) return { opacity };
    const { rise, brightness, blur } = entrance(progress, height);
    return {
      opacity,
      translate: `0 ${rise.toFixed(2)}px`,
      filter: `brightness(${brightness.toFixed(3)}) blur(${blur.toFixed(2)}px)`,
    };
  });
}
