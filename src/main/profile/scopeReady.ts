let settle: () => void;

/** Resolves once the first profile is open and its data is ready for the pages. */
export const profileScopeReady = new Promise<void>((resolve) => {
  settle = resolve;
});
export const markProfileScopeReady = (): void => settle();
