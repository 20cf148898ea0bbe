import { modelFor, startRecogniser } from './recogniser';

interface Download {
  language: string;
  percent: number;
  done: Promise<void>;
  listeners: Set<(percent: number) => void>;
}

let download: Download | undefined;

/** Whether the speech model for a language is already downloaded. */
export async function isVoiceModelReady(language: string): Promise<boolean> {
  try {
    const parts = new Set<string>();
    for (const name of await caches.keys()) {
      for (const { url } of await (await caches.open(name)).keys()) {
        if (url.includes(`${modelFor(language)}/`) && url.endsWith('.onnx')) parts.add(url);
      }
    }
    // The model has two files: an encoder and a decoder.
    return parts.size >= 2;
  } catch {
    return false;
  }
}

export const prefetchInProgress = () => download !== undefined;
export const prefetchPct = () => download?.percent ?? 0;

/** Downloads the speech model for a language. Simultaneous callers share the download. */
export function prefetchVoiceModel(
  language: string,
  onProgress: (percent: number) => void = () => {},
): Promise<void> {
  if (download && download.language !== language) {
    return download.done.catch(() => {}).then(() => prefetchVoiceModel(language, onProgress));
  }
  download ??= startDownload(language);
  const { listeners, percent, done } = download;
  listeners.add(onProgress);
  if (percent > 0) onProgress(percent);
  return done;
}

function startDownload(language: string): Download {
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
