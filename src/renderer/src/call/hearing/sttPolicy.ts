import { spokenLanguage } from '#shared/chatLanguage';
import type { UserConfig } from '#shared/config';
import { packKnows } from '#shared/voice/packs';

/** Which recognisers a call uses. */
export interface Recognisers {
  /** "none" uses only the hosted recogniser. */
  localModel: 'eager' | 'none';
  localEngine: 'whisper' | 'sensevoice';
  /** The local recogniser is a backup, so the call doesn't wait for it. */
  localIsSpare: boolean;
  useCloud: boolean;
}

export function sttPolicy(
  config: Partial<UserConfig> | null,
  { sensevoiceReady }: { sensevoiceReady: boolean },
): Recognisers {
  const { ai_backend_kind = 'cloud-proxy', ui_language, stt_engine, ...settings } = config ?? {};
  const isHosted = ai_backend_kind === 'cloud-proxy';
  const localIsSpare = isHosted && settings.stt_local_fallback === true;
  const wantsSensevoice = isHosted ? ui_language === 'zh' : stt_engine === 'sensevoice';
  const canUseSensevoice =
    sensevoiceReady && packKnows('stt-sensevoice', spokenLanguage(config ?? {}));
  return {
    localModel: isHosted && !localIsSpare ? 'none' : 'eager',
    localEngine: wantsSensevoice && canUseSensevoice ? 'sensevoice' : 'whisper',
    localIsSpare,
    useCloud: isHosted || stt_engine === undefined || stt_engine === 'scribe',
  };
}
