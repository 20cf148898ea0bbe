import { type KeyboardEvent, useState } from 'react';
import { onSingleClick } from './onSingleClick';

/**
 * For a button whose action can't be undone: the first press asks, the second acts. Leaving the
 * button resets it. Double clicks and held keys only ask. Set `asksAtOnce` if another button was
 * the first press.
 */
export function useSecondPress(act: () => void, asksAtOnce = false) {
  const [asks, setAsks] = useState(asksAtOnce);
  return {
    asks,
    onClick: onSingleClick(() => {
      setAsks(!asks);
      if (asks) act();
    }),
    onKeyDown(event: KeyboardEvent) {
      if (event.repeat) event.preventDefault();
    },
    onBlur: () => setAsks(false),
  };
}
