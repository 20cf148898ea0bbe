import { CodedError } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import { baseLanguage } from '#shared/i18n/languages';
import { kez } from '../../link/kez';
import { createDictation } from '../hearing/dictation';
import { isInvented } from '../hearing/invented';
import { SAMPLE_RATE } from '../hearing/microphone';
import { type Recognisers, sttPolicy } from '../hearing/sttPolicy';
import type { Dictation, DictationOptions, Transcribe } from '../hearing/types';

/** A single short word that the recogniser is less sure of was a noise. */
const LEAST_SURE_LOGPROB = -0.3;

export async function recognisersFor(config: UserConfig | null): Promise<Recognisers> {
  const status = await kez.speechPackStatus().catch(() => null);
  const sensevoiceReady = status?.packs['stt-sensevoice'].state === 'ready';
  return sttPolicy(config, { sensevoiceReady });
}

type Options = Omit<
  DictationOptions,
  'mainTranscribe' | 'cloudTranscribe' | 'language' | 'burstLanguage'
>;

/** Opens the microphone, with whoever recognises what comes in. */
export function startListening(
  config: UserConfig | null,
  { localModel, localEngine, localIsSpare, useCloud }: Recognisers,
  options: Options,
): Promise<Dictation> {
  const language = config?.chat_language;
  return createDictation({
    ...options,
    localModel,
    localEngine,
    localIsSpare,
    language,
    burstLanguage: language ?? likelyLanguage(config ?? {}),
    ...(localEngine === 'sensevoice' && { mainTranscribe }),
    ...(useCloud && { cloudTranscribe }),
  });
}

/** What the user speaks most likely; English interfaces are read by everybody. */
function likelyLanguage({ ui_language }: Partial<UserConfig>): string {
  const isTelling = ui_language && ui_language !== 'en';
  return baseLanguage(isTelling ? ui_language : Intl.DateTimeFormat().resolvedOptions().locale);
}

/** With the speech pack that the user has installed. */
export const mainTranscribe: Transcribe = async (pcm) => {
  const { text } = await kez.speechSttTranscribe({ pcm, sampleRate: SAMPLE_RATE });
  return isInvented(text) ? '' : text;
};

const cloudTranscribe: Transcribe = async (pcm, hint) => {
  const heard = await kez.voiceStt({ pcm });
  if ('unavailable' in heard) {
    const needsAccount = heard.reason === 'no-credentials';
    throw new CodedError(needsAccount ? 'VOICE_NO_SESSION' : 'VOICE_STT_UNAVAILABLE');
  }
  const isNoise = hint?.burst && (heard.minWordLogprob ?? 0) < LEAST_SURE_LOGPROB;
  return isNoise ? '' : heard.text;
};
