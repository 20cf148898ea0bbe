/**
 * Follows a state of the main process. It is pushed only when it changes, so also asks for the
 * current one once. Ignores that answer if a push arrives first. Returns a function that stops it.
 */
export function follow<State>(
  subscribe: (listener: (state: State) => void) => () => void,
  ask: () => Promise<State>,
  onState: (state: State) => void,
): () => void {
  let isOutdated = false;
  const stop = subscribe((state) => {
    isOutdated = true;
    onState(state);
  });
  ask().then(
    (state) => {
      if (!isOutdated) onState(state);
    },
    // Ignore the error: the next push brings the state.
    () => {},
  );
  return () => {
    isOutdated = true;
    stop();
  };
}
