type Sharp = typeof import('sharp').default;

let loading: Promise<Sharp | null> | undefined;

/** Loads the image library. Resolves to `null` if its native part can't be loaded. */
export function loadSharp(): Promise<Sharp | null> {
  loading ??= import('sharp').then(
    (sharp) => sharp.default,
    () => null,
  );
  return loading;
}
