import { useLayoutEffect } from 'react';
import { useLeastTint } from '../stores/leastTint';

/** Keeps words readable over the user's own picture behind the window. */
export default function LeastTint() {
  const least = useLeastTint();
  useLayoutEffect(() => {
    const { style } = document.documentElement;
    style.setProperty('--app-bg-least', `${least}%`);
    return () => void style.removeProperty('--app-bg-least');
  }, [least]);
  return null;
}
