let settle: () => void;

/** Settles once the profile of this start is open, and holds what its pages ask for. */
export const profileScopeReady = new Promise<void>((resolve) => {
  settle = resolve;
});
export const markProfileScopeReady = (): void => settle();
