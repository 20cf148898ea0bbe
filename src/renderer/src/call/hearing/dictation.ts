import { tagCallSetupStage } from '../audio/callErrors';
import { createSttArbiter } from './arbiter';
import { Ear } from './ear';
import { openMicrophone } from './microphone';
import { type Recogniser, startRecogniser } from './recogniser';
import type { Dictation, DictationOptions } from './types';

/** Opens the microphone and tells what the user says, until it is stopped. */
export async function createDictation(options: DictationOptions): Promise<Dictation> {
  const { signal, onStatus, mainTranscribe, localModel, localEngine, language = 'en' } = options;
  let recogniser: Recogniser | undefined;
  const fail = (error: unknown, message: string) => {
    recogniser?.stop();
    if (!signal?.aborted) onStatus?.('error', message);
    return error;
  };

  const isOnPage = localModel !== 'none' && !(localEngine === 'sensevoice' && mainTranscribe);
  if (isOnPage) {
    onStatus?.('loading-model');
    try {
      recogniser = startRecogniser(language, (percent) =>
        onStatus?.('loading-model', `${percent}`),
      );
    } catch (error) {
      throw fail(tagCallSetupStage(error, 'stt_boot'), 'speech recognition failed to start');
    }
  }
  let stop = () => {};
  const lose = () => {
    stop();
    options.onMicLost?.();
  };
  const microphone = await openMicrophone(lose, signal).catch((error) => {
    throw fail(error, 'microphone permission denied');
  });
  options.onMicReady?.();
  try {
    await Promise.race([recogniser?.ready, ...(signal ? [aborted(signal)] : [])]);
  } catch (error) {
    microphone.close();
    throw fail(tagCallSetupStage(error, 'stt_boot'), (error as Error).message);
  }
  onStatus?.('ready');

  const ear = new Ear({
    ...options,
    transcribe: createSttArbiter({
      local: localModel === 'none' ? undefined : (recogniser?.transcribe ?? mainTranscribe),
      cloud: options.cloudTranscribe,
      onCloudFailure: (error) => options.onCloudSttFailure?.(error),
    }),
  });
  stop = () => {
    ear.stop();
    microphone.close();
    recogniser?.stop();
  };
  await microphone
    .listen((frame) => ear.hear(frame))
    .catch((error) => {
      stop();
      throw fail(error, 'audio capture failed');
    });
  return {
    stop,
    setMuted: (muted) => ear.setMuted(muted),
    setHold: (hold) => ear.setHold(hold),
    armBargeGrace: () => ear.armBargeGrace(),
    speechActive: () => ear.speechActive,
  };
}

/** Rejects once the start is given up. */
const aborted = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => {
    const giveUp = () => reject(signal.reason);
    if (signal.aborted) giveUp();
    else signal.addEventListener('abort', giveUp, { once: true });
  });
