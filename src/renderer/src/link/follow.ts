/**
 * Takes a state of the main process, now and at every change. It is pushed only when it changes, so
 * the present one is asked for once; an answer that a push has overtaken is old.
 */
export function follow<State>(
  subscribe: (listener: (state: State) => void) => () => void,
  ask: () => Promise<State>,
  take: (state: State) => void,
): () => void {
  let overtaken = false;
  const stop = subscribe((state) => {
    overtaken = true;
    take(state);
  });
  ask().then(
    (state) => {
      if (!overtaken) take(state);
    },
    // The next push tells.
    () => {},
  );
  return () => {
    overtaken = true;
    stop();
  };
}
