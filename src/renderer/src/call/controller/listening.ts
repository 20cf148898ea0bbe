import { spokenLanguage } from '#shared/chatLanguage';
import { CodedError } from '#shared/codedError';
import type { UserConfig } from '#shared/config';
import { baseLanguage } from '#shared/i18n/languages';
import type { PageConfig } from '#shared/ipc/settings';
import { kez } from '../../link/kez';
import { createDictation } from '../hearing/dictation';
import { isInvented } from '../hearing/invented';
import { SAMPLE_RATE } from '../hearing/microphone';
import { type Recognisers, sttPolicy } from '../hearing/sttPolicy';
import type { Dictation, DictationOptions, Transcribe } from '../hearing/types';

/** Below this probability, a single short word counts as noise. */
const MIN_LOGPROB = -0.3;

export async function recognisersFor(config: UserConfig | null): Promise<Recognisers> {
  const status = await kez.speechPackStatus().catch(() => null);
  const sensevoiceReady = status?.packs['stt-sensevoice'].state === 'ready';
  return sttPolicy(config, { sensevoiceReady });
}

type Options = Omit<
  DictationOptions,
  'mainTranscribe' | 'cloudTranscribe' | 'language' | 'burstLanguage'
>;

/** Opens the microphone with the chosen speech recognition. */
export function startListening(
  config: UserConfig | null,
  { localModel, localEngine, localIsSpare, useCloud }: Recognisers,
  options: Options,
): Promise<Dictation> {
  return createDictation({
    ...options,
    localModel,
    localEngine,
    localIsSpare,
    language: spokenLanguage(config ?? {}),
    burstLanguage: burstLanguageOf(config ?? {}),
    ...(localEngine === 'sensevoice' && { mainTranscribe }),
    ...(useCloud && { cloudTranscribe }),
  });
}

/**
 * Returns the language of quick words such as "stop". Users may say them in the system's language,
 * even if they chose an English interface.
 */
function burstLanguageOf(config: Partial<PageConfig>): string {
  const { chat_language, ui_language = 'en', system_language = 'en' } = config;
  return chat_language ?? baseLanguage(ui_language === 'en' ? system_language : ui_language);
}

/** Transcribes with the installed speech pack. */
export const mainTranscribe: Transcribe = async (pcm) => {
  const { text } = await kez.speechSttTranscribe({ pcm, sampleRate: SAMPLE_RATE });
  return isInvented(text) ? '' : text;
};

const cloudTranscribe: Transcribe = async (pcm, hint) => {
  const result = await kez.voiceStt({ pcm });
  if ('unavailable' in result) {
    const { reason, cause } = result;
    if (reason === 'no-credentials') throw new CodedError('VOICE_NO_SESSION');
    throw new CodedError('VOICE_STT_UNAVAILABLE', '', { cause: cause && new CodedError(cause) });
  }
  const isNoise = hint?.burst && (result.minWordLogprob ?? 0) < MIN_LOGPROB;
  return isNoise ? '' : result.text;
};
