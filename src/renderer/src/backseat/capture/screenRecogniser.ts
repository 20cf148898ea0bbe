import { packKnows } from '#shared/voice/packs';
import { mainTranscribe } from '../../call/controller/listening';
import { startRecogniser } from '../../call/hearing/recogniser';
import type { Transcribe } from '../../call/hearing/types';
import { kez } from '../../link/kez';

export interface ScreenRecogniser {
  transcribe: Transcribe;
  stop(): void;
}

/**
 * Returns a recogniser on this device for the sound of a share. The first time, this downloads
 * about 40 MB. Rejects if that fails.
 */
export async function screenRecogniser(language: string): Promise<ScreenRecogniser> {
  const { packs } = await kez.speechPackStatus();
  if (packs['stt-sensevoice'].state === 'ready' && packKnows('stt-sensevoice', language)) {
    return { transcribe: mainTranscribe, stop() {} };
  }
  const recogniser = startRecogniser(language);
  await recogniser.ready;
  return recogniser;
}
