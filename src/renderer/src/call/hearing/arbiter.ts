import type { Transcribe } from './types';

const CLOUD_GRACE_MS = 400;
const CLOUD_TIMEOUT_MS = 8000;

interface Options {
  /** On this device. */
  local?: Transcribe;
  cloud?: Transcribe;
  onCloudFailure: () => void;
  graceMs?: number;
  cloudTimeoutMs?: number;
}

const after = <T>(ms: number, value: T) =>
  new Promise<T>((resolve) => {
    setTimeout(() => resolve(value), ms);
  });

/**
 * Has each utterance recognised by whoever is there. The cloud understands more, so it gets a moment
 * longer than the device; what neither understands is ''.
 */
export function createSttArbiter({
  local,
  cloud,
  onCloudFailure,
  graceMs = CLOUD_GRACE_MS,
  cloudTimeoutMs = CLOUD_TIMEOUT_MS,
}: Options): Transcribe {
  return async (audio, hint) => {
    // Before the device's recogniser takes the samples away.
    const copy = local && cloud ? audio.slice() : audio;
    const fromCloud = cloud?.(copy, hint).catch(() => null);
    const fromDevice = local?.(audio, hint).catch(() => '');
    if (!fromDevice) {
      const text = await Promise.race([fromCloud ?? null, after(cloudTimeoutMs, null)]);
      if (text === null) onCloudFailure();
      return text ?? '';
    }
    if (!fromCloud) return fromDevice;
    const first = await Promise.race([fromCloud, fromDevice.then(() => undefined)]);
    if (first) return first;
    const heard = await fromDevice;
    if (first !== undefined) return heard;
    const better = await Promise.race(heard ? [fromCloud, after(graceMs, null)] : [fromCloud]);
    return better || heard;
  };
}
