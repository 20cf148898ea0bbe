import type { UserConfig } from '#shared/config';
import {
  cloudVoiceProvider,
  kezVoicesActive,
  localTtsModel,
  speaksOnDevice,
} from '#shared/voice/engines';

/** How a call's companions get their voices. */
export interface VoiceSetup {
  /** A line's speech takes long to make, so each sentence is made on its own. */
  bySentence: boolean;
  /** The speech is always MP3, so its player can get ready before it comes. */
  isMp3: boolean;
  /** Whose voice was chosen for its own sound, which no pitch changes. */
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
