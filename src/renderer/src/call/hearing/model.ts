import { modelFor, startRecogniser } from './recogniser';

interface Download {
  language: string;
  percent: number;
  done: Promise<void>;
  listeners: Set<(percent: number) => void>;
}

let download: Download | undefined;

/** Whether calls in a language can begin without a download. */
export async function isVoiceModelReady(language: string): Promise<boolean> {
  try {
    const parts = new Set<string>();
    for (const name of await caches.keys()) {
      for (const { url } of await (await caches.open(name)).keys()) {
        if (url.includes(`${modelFor(language)}/`) && url.endsWith('.onnx')) parts.add(url);
      }
    }
    // One hears, and the other writes.
    return parts.size >= 2;
  } catch {
    return false;
  }
}

export const prefetchInProgress = () => download !== undefined;
export const prefetchPct = () => download?.percent ?? 0;

/** Downloads what recognises a language, once for everybody who asks meanwhile. */
export function prefetchVoiceModel(
  language: string,
  onProgress: (percent: number) => void = () => {},
): Promise<void> {
  if (download && download.language !== language) {
    return download.done.catch(() => {}).then(() => prefetchVoiceModel(language, onProgress));
  }
  download ??= begin(language);
  const { listeners, percent, done } = download;
  listeners.add(onProgress);
  if (percent > 0) onProgress(percent);
  return done;
}

function begin(language: string): Download {
  const listeners = new Set<(percent: number) => void>();
  const reportPercent = (percent: number) => {
    if (download) download.percent = percent;
    for (const listener of listeners) listener(percent);
  };
  const recogniser = startRecogniser(language, reportPercent);
  const done = recogniser.ready
    .then(() => reportPercent(100))
    .finally(() => {
      recogniser.stop();
      download = undefined;
    });
  return { language, percent: 0, done, listeners };
}
