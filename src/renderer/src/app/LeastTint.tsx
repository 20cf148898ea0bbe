import { useLayoutEffect } from 'react';
import { useLeastTint } from '../stores/leastTint';

/** Sets the minimum tint that keeps text readable over the user's background picture. */
export default function LeastTint() {
  const least = useLeastTint();
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    style.setProperty('--app-bg-least', `${least}%`);
    return () => void style.removeProperty('--app-bg-least');
  }, [least]);
  return null;
}
