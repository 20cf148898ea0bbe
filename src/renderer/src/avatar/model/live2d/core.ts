/** The runtime for Live2D models. Its licence forbids redistribution without an agreement. */
const CORE = 'live2d/live2dcubismcore.min.js';

let loaded: Promise<void> | undefined;

/** Loads the runtime once per page. Only failures are tried again. */
export function loadCore(): Promise<void> {
  loaded ??= loadScript(CORE).catch((error) => {
    loaded = undefined;
    throw error;
  });
  return loaded;
}

const loadScript = (src: string) =>
  new Promise<void>((resolve, reject) => {
    const script = document.createElement('script');
    script.src = src;
    script.onload = () => resolve();
    script.onerror = () => {
      script.remove();
      reject(new Error(`Live2D core failed to load: ${src}`));
    };
    document.head.append(script);
  });
