import { type KeyboardEvent, useState } from 'react';
import { onSingleClick } from './onSingleClick';

/**
 * For a button whose work can't be undone: the first press asks, the second acts; elsewhere it is
 * forgotten. A double click and a key that is held down only ask. With `asksAtOnce` another button
 * was the first press.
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
