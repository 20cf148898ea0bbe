import type { UserConfig } from '#shared/config';

/** Who recognises what the user says in a call. */
export interface Recognisers {
  /** "none" leaves everything to the hosted recogniser. */
  localModel: 'eager' | 'none';
  localEngine: 'whisper' | 'sensevoice';
  useCloud: boolean;
}

export function sttPolicy(
  config: Partial<UserConfig> | null,
  { sensevoiceReady }: { sensevoiceReady: boolean },
): Recognisers {
  const { ai_backend_kind = 'cloud-proxy', ui_language, stt_engine, ...settings } = config ?? {};
  const isHosted = ai_backend_kind === 'cloud-proxy';
  const wantsSensevoice = isHosted ? ui_language === 'zh' : stt_engine === 'sensevoice';
  return {
    localModel: isHosted && !settings.stt_local_fallback ? 'none' : 'eager',
    localEngine: wantsSensevoice && sensevoiceReady ? 'sensevoice' : 'whisper',
    useCloud: isHosted || stt_engine === undefined || stt_engine === 'scribe',
  };
}
