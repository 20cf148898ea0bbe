import { useState } from 'react';

/** For a button that deletes: the first press asks, the second acts; elsewhere it is forgotten. */
export function useSecondPress(act: () => void) {
  const [asks, setAsks] = useState(false);
  const press = () => {
    setAsks(!asks);
    if (asks) act();
  };
  return { asks, onClick: press, onBlur: () => setAsks(false) };
}
