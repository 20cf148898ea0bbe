import type { UserConfig } from '#shared/config';
import {
  cloudVoiceProvider,
  kezVoicesActive,
  localTtsModel,
  speaksOnDevice,
} from '#shared/voice/engines';

/** How the speech of a call is made. */
export interface VoiceSetup {
  /** Speech takes long to make, so make each sentence on its own. */
  bySentence: boolean;
  /** Speech is always MP3, so the player can be prepared before it arrives. */
  isMp3: boolean;
  /** Companions whose voice plays without a change of pitch. */
  unpitched: ReadonlySet<string>;
}

export function voiceSetupFor(config: UserConfig | null, hasElevenKey: boolean): VoiceSetup {
  const settings = config ?? undefined;
  const model = localTtsModel(settings);
  const isLocal =
    settings?.ai_backend_kind === 'local' &&
    !kezVoicesActive(settings) &&
    (speaksOnDevice(settings) || !hasElevenKey);
  const usesFish = speaksOnDevice(settings) && model === 'fish';
  return {
    bySentence: isLocal && model === 'kokoro',
    isMp3: settings?.ai_backend_kind === 'cloud-proxy' && cloudVoiceProvider(settings) === 'kez',
    unpitched: new Set(usesFish ? Object.keys(settings?.fish_voice_overrides ?? {}) : []),
  };
}
