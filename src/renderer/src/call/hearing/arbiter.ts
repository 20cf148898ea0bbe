import { CodedError, codeOf } from '#shared/codedError';
import type { Transcribe } from './types';

const CLOUD_GRACE_MS = 400;
const CLOUD_TIMEOUT_MS = 8000;
/** After these the cloud won't listen for the rest of the call. */
const FOR_GOOD = ['VOICE_NO_SESSION', 'VOICE_STT_UNAVAILABLE'];

interface Options {
  /** On this device. */
  local?: Transcribe;
  cloud?: Transcribe;
  /** Nobody else could listen. */
  onCloudFailure: (error: unknown) => void;
  /** The cloud alone listened, and could, whether or not it understood a word. */
  onCloudAnswer?: () => void;
  graceMs?: number;
  cloudTimeoutMs?: number;
}

const after = <T>(ms: number, value: T) =>
  new Promise<T>((resolve) => {
    setTimeout(() => resolve(value), ms);
  });

const late = (ms: number) =>
  new Promise<never>((_, reject) => {
    setTimeout(() => reject(new CodedError('VOICE_STT_FAILED', 'no answer in time')), ms);
  });

/**
 * Has each utterance recognised by whoever is there. The cloud understands more, so it gets a moment
 * longer than the device; what neither understands is ''.
 */
export function createSttArbiter({
  local,
  cloud,
  onCloudFailure,
  onCloudAnswer,
  graceMs = CLOUD_GRACE_MS,
  cloudTimeoutMs = CLOUD_TIMEOUT_MS,
}: Options): Transcribe {
  const listen = cloud ?? (() => Promise.reject(new CodedError('VOICE_NOT_CONFIGURED')));
  let isCloudOff = !cloud;

  return async (audio, hint) => {
    if (!local) {
      try {
        const text = await Promise.race([listen(audio, hint), late(cloudTimeoutMs)]);
        onCloudAnswer?.();
        return text;
      } catch (error) {
        onCloudFailure(error);
        return '';
      }
    }
    // Before the device's recogniser takes the samples away.
    const copy = isCloudOff ? audio : audio.slice();
    const fromDevice = local(audio, hint).catch(() => '');
    if (isCloudOff) return fromDevice;
    const fromCloud = listen(copy, hint).catch((error) => {
      isCloudOff = FOR_GOOD.includes(codeOf(error) ?? '');
      return null;
    });
    const first = await Promise.race([fromCloud, fromDevice.then(() => undefined)]);
    if (first) return first;
    const heard = await fromDevice;
    if (first !== undefined) return heard;
    const better = await Promise.race(heard ? [fromCloud, after(graceMs, null)] : [fromCloud]);
    return better || heard;
  };
}
