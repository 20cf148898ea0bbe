import { CodedError, codeOf } from '#shared/codedError';
import { recognitionLimitMs } from '#shared/voice/recognitionLimit';
import type { Transcribe } from './types';

const CLOUD_GRACE_MS = 400;
/** If the cloud fails, ask once more this long after the first request. */
const RETRY_MS = 6000;
/** After these errors, don't use the cloud for the rest of the call. */
const PERMANENT_ERRORS = ['VOICE_NO_SESSION', 'VOICE_STT_UNAVAILABLE'];

interface Options {
  /** The recogniser on this device. */
  local?: Transcribe;
  cloud?: Transcribe;
  /** Called when the cloud fails and there is no local recogniser. */
  onCloudFailure: (error: unknown) => void;
  /** Called when the cloud fails and the local recogniser replaces it. */
  onLocalOnly?: (error: unknown) => void;
  /** Called when the local recogniser fails, and no cloud can replace it. */
  onLocalFailure?: () => void;
  /** Called when the cloud has answered, even with no words. */
  onCloudAnswer?: () => void;
}

const resolveAfter = <T>(ms: number, value: T) =>
  new Promise<T>((resolve) => {
    setTimeout(() => resolve(value), ms);
  });

const rejectAfter = (ms: number) =>
  new Promise<never>((_, reject) => {
    setTimeout(() => reject(new CodedError('VOICE_STT_FAILED', 'no answer in time')), ms);
  });

/**
 * Returns a recogniser that uses the device and the cloud. The cloud is better, so it gets a little
 * more time. The result is '' if neither finds words.
 */
export function createSttArbiter({
  local,
  cloud,
  onCloudFailure,
  onLocalOnly,
  onLocalFailure,
  onCloudAnswer,
}: Options): Transcribe {
  const askCloud = cloud ?? (() => Promise.reject(new CodedError('VOICE_NOT_CONFIGURED')));
  let isCloudOff = !cloud;

  /** Returns `null` if the same request may succeed later. */
  const askOnlyCloud: (...request: Parameters<Transcribe>) => Promise<string | null> = async (
    audio,
    hint,
  ) => {
    try {
      const late = rejectAfter(recognitionLimitMs(audio));
      const text = await Promise.race([askCloud(audio, hint), late]);
      onCloudAnswer?.();
      return text;
    } catch (error) {
      onCloudFailure(error);
      return PERMANENT_ERRORS.includes(codeOf(error) ?? '') ? '' : null;
    }
  };

  return async (audio, hint) => {
    if (!local) {
      const isRetryDue = resolveAfter(RETRY_MS, null);
      const text = await askOnlyCloud(audio, hint);
      // A single short word means nothing later.
      if (text !== null || hint?.burst) return text ?? '';
      await isRetryDue;
      return (await askOnlyCloud(audio, hint)) ?? '';
    }
    // The local recogniser takes ownership of the samples, so copy them first.
    const cloudAnswer = isCloudOff
      ? Promise.resolve(null)
      : askCloud(audio.slice(), hint).then(
          (text) => {
            onCloudAnswer?.();
            return text;
          },
          (error) => {
            isCloudOff = PERMANENT_ERRORS.includes(codeOf(error) ?? '');
            onLocalOnly?.(error);
            return null;
          },
        );
    const localAnswer = local(audio, hint).catch(async () => {
      if ((await cloudAnswer) === null) onLocalFailure?.();
      return '';
    });
    const first = await Promise.race([cloudAnswer, localAnswer.then(() => undefined)]);
    if (first) return first;
    const localText = await localAnswer;
    if (first !== undefined) return localText;
    const cloudText = await Promise.race(
      localText ? [cloudAnswer, resolveAfter(CLOUD_GRACE_MS, null)] : [cloudAnswer],
    );
    return cloudText || localText;
  };
}
