import type { UserConfig } from '../config';

type Engines = Partial<
  Pick<
    UserConfig,
    'ai_backend_kind' | 'provider' | 'tts_engine' | 'local_tts_model' | 'cloud_tts_provider'
  >
>;

/** Whether users who answer with a ChatGPT account may use the hosted voices. */
const KEZ_VOICES_FOR_CHATGPT_ENABLED = false;

export const localTtsModel = (config?: Engines) => config?.local_tts_model ?? 'fast';

export const cloudVoiceProvider = (config?: Engines) => config?.cloud_tts_provider ?? 'kez';

export const kezVoicesActive = (
  config: Engines | undefined,
  enabled: boolean = KEZ_VOICES_FOR_CHATGPT_ENABLED,
): boolean =>
  enabled &&
  config?.ai_backend_kind === 'local' &&
  config.provider === 'chatgpt' &&
  config.tts_engine === 'kez';

/** Whether companions speak without the hosted voices and ElevenLabs. */
export const speaksOnDevice = (config?: Engines): boolean =>
  config?.ai_backend_kind === 'local' && config.tts_engine === 'local';
