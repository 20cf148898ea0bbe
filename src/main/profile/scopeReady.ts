let settle: () => void;

/** Settles once it is known whose profile this start works in. */
export const profileScopeReady = new Promise<void>((resolve) => {
  settle = resolve;
});
export const markProfileScopeReady = (): void => settle();
