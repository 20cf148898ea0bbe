import { tagCallSetupStage } from '../audio/callErrors';
import { createSttArbiter } from './arbiter';
import { Ear } from './ear';
import { openMicrophone } from './microphone';
import { type Recogniser, startRecogniser } from './recogniser';
import type { Dictation, DictationOptions, Transcribe } from './types';

/** Opens the microphone, and reports what the user says until it is stopped. */
export async function createDictation(options: DictationOptions): Promise<Dictation> {
  const { signal, onStatus, mainTranscribe, localModel, language = 'en' } = options;
  const recogniserWith = (local?: Transcribe) =>
    createSttArbiter({
      local,
      cloud: options.cloudTranscribe,
      onCloudFailure: (error) => options.onCloudSttFailure?.(error),
      onLocalOnly: options.onLocalSttOnly,
      onLocalFailure: options.onLocalSttFailure,
      onCloudAnswer: options.onCloudSttAnswer,
    });
  let transcribe = recogniserWith(localModel === 'none' ? undefined : mainTranscribe);
  let recogniser: Recogniser | undefined;
  const load = async (onProgress?: (percent: number) => void) => {
    recogniser?.stop();
    const loading = startRecogniser(language, onProgress);
    recogniser = loading;
    await loading.ready;
    transcribe = recogniserWith(loading.transcribe);
  };
  const addSpare = async () => {
    try {
      if (mainTranscribe) transcribe = recogniserWith(mainTranscribe);
      else await load();
      return true;
    } catch {
      // Another recogniser is in use, so ignore the error.
      recogniser?.stop();
      return false;
    }
  };
  const fail = (error: unknown, message: string) => {
    recogniser?.stop();
    if (!signal?.aborted) onStatus?.('error', message);
    return error;
  };

  let loaded: Promise<void> | undefined;
  if (localModel !== 'none' && options.localIsSpare) void addSpare();
  else if (localModel !== 'none' && !mainTranscribe) {
    onStatus?.('loading-model');
    loaded = load((percent) => onStatus?.('loading-model', `${percent}`));
    // Awaited below, after the microphone has opened.
    loaded.catch(() => {});
  }
  let stop = () => {};
  const onMicLost = () => {
    stop();
    options.onMicLost?.();
  };
  const microphone = await openMicrophone(onMicLost, signal).catch((error) => {
    throw fail(error, 'microphone permission denied');
  });
  options.onMicReady?.();
  try {
    await Promise.race([loaded, ...(signal ? [aborted(signal)] : [])]);
  } catch (error) {
    microphone.close();
    throw fail(tagCallSetupStage(error, 'stt_boot'), (error as Error).message);
  }
  onStatus?.('ready');

  const ear = new Ear({
    ...options,
    transcribe: (audio, hint) => transcribe(audio, hint),
    onDirectDone: () => microphone.closeDirect(),
  });
  stop = () => {
    ear.stop();
    microphone.close();
    recogniser?.stop();
  };
  await microphone
    .listen((frame, direct) => ear.hear(frame, direct))
    .catch((error) => {
      stop();
      throw fail(error, 'audio capture failed');
    });
  return {
    stop,
    addSpare,
    setMuted: (muted) => ear.setMuted(muted),
    setHold: (hold) => ear.setHold(hold),
    armBargeGrace: () => ear.armBargeGrace(),
    speechActive: () => ear.speechActive,
  };
}

/** Rejects when the start is cancelled. */
const aborted = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => {
    const rejectNow = () => reject(signal.reason);
    if (signal.aborted) rejectNow();
    else signal.addEventListener('abort', rejectNow, { once: true });
  });
