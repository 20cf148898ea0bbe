import { useEffect, useState } from 'react';
import { follow } from './follow';

/**
 * Follows a state of the main process while the component is mounted; `undefined` until known. With
 * another `key`, asks again.
 */
export function useFollowed<State>(
  key: string,
  subscribe: (listener: (state: State) => void) => () => void,
  ask: () => Promise<State>,
): State | undefined {
  const [known, setKnown] = useState<{ key: string; state: State }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: both functions depend only on the key
  useEffect(() => follow(subscribe, ask, (state) => setKnown({ key, state })), [key]);
  return known?.key === key ? known.state : undefined;
}
