import { useEffect, useState } from 'react';
import { follow } from './follow';

/**
 * A state of the main process that `follow` takes, as long as the component shows; undefined while it
 * isn't known. `about` says whose it is: for another one it is asked for anew.
 */
export function useFollowed<State>(
  about: string,
  subscribe: (listener: (state: State) => void) => () => void,
  ask: () => Promise<State>,
): State | undefined {
  const [known, setKnown] = useState<{ about: string; state: State }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: both are about the same all along
  useEffect(() => follow(subscribe, ask, (state) => setKnown({ about, state })), [about]);
  return known?.about === about ? known.state : undefined;
}
