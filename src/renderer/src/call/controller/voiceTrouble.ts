import { codeOf } from '#shared/codedError';
import { errorMessageOf } from '#shared/ipc/rejection';
import type { SpeechNotice } from '#shared/voice/speech';
import { t } from '../../i18n/lang';
import { usePreferences } from '../../stores/preferences';

/** Returns why a companion's line can't be played, and what the user can do. */
export function voiceTroubleText(error: unknown, name: string): string {
  const [, packId] = /VOICE_PACK_MISSING:\s*([\w-]+)/.exec(errorMessageOf(error)) ?? [];
  if (packId) return missingPackNotice(packId);
  switch (codeOf(error)) {
    case 'VOICE_DISABLED':
      return t('[{name} has no voice, their words appear here]', { name });
    case 'VOICE_NOT_CONFIGURED':
      return usePreferences.getState().ai_backend_kind === 'local'
        ? t('[voice unavailable, add your ElevenLabs key or download a voice in Playtime]')
        : t('[voice unavailable right now]');
    case 'VOICE_LANGUAGE_UNSPOKEN':
      return t(
        '[no voice on this device speaks this language, choose Kez voices or your ElevenLabs key in Playtime]',
      );
    case 'VOICE_LANGUAGE_NEEDS_KOKORO':
      return t('[this voice does not speak this language, choose Kokoro in Playtime]');
    case 'VOICE_NO_SESSION':
      return t('[voice unavailable, sign in to hear them]');
    case 'VOICE_RATE_LIMITED':
      return t('[voice paused, too many requests right now]');
    case 'VOICE_NOT_IN_LIBRARY':
      return t('[voice unavailable, this voice is not in your ElevenLabs library]');
    case 'VOICE_NEEDS_PAID_PLAN':
      return t('[voice unavailable, free ElevenLabs plans cannot use this voice]');
    case 'VOICE_ELEVEN_QUOTA':
      return t('[voice paused, your ElevenLabs account is out of credits]');
    case 'VOICE_ELEVEN_KEY_INVALID':
      return t('[voice unavailable, ElevenLabs rejected your key]');
    case 'VOICE_ELEVEN_NOT_ALLOWED':
      return t('[voice unavailable, ElevenLabs does not let your key make speech]');
    case 'SPEECH_RUNTIME_FAILED':
      return t('[voice unavailable, local speech cannot run on this install]');
    default:
      return t('[voice unavailable right now]');
  }
}

/** Returns why a substitute voice speaks, and what the user can do. */
export function ttsNoticeText(notice: SpeechNotice): string {
  switch (notice.kind) {
    case 'library-voice-unavailable':
      return t(
        '[spoken with a similar Kez voice, their Voice Library voice is no longer available]',
      );
    case 'pool-voice-withdrawn':
      return t('[spoken with a similar voice, ElevenLabs no longer has theirs]');
    case 'own-voice-stand-in':
      return {
        'no-key': t(
          '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]',
        ),
        'key-invalid': t('[speaking with a Kez voice, ElevenLabs rejected your key]'),
        'not-allowed': t(
          '[speaking with a Kez voice, ElevenLabs does not let your key make speech]',
        ),
        'voice-missing': t(
          '[speaking with a Kez voice, their voice is no longer in your ElevenLabs account]',
        ),
        quota: t('[speaking with a Kez voice, your ElevenLabs account is out of credits]'),
        plan: t('[speaking with a Kez voice, your ElevenLabs plan cannot use their voice]'),
      }[notice.reason];
    case 'kez-voices-fallback':
      return t('[Kez voices are unavailable right now, using voices on this device]');
    case 'kokoro-fallback':
      return notice.reason === 'pack-missing'
        ? t('[spoken with the Fast voice, download the Kokoro voice pack in Playtime]')
        : t('[spoken with the Fast voice, the Kokoro voice could not load]');
    case 'fish-fallback':
      return {
        'no-key': t('[spoken with the Fast voice, add your Fish Audio key in Playtime]'),
        'key-invalid': t('[spoken with the Fast voice, Fish Audio rejected your key]'),
        'no-credit': t(
          '[spoken with the Fast voice, the Fish Audio free model may have ended, or your account needs credit]',
        ),
        busy: t('[spoken with the Fast voice, Fish Audio is busy right now]'),
        'voice-missing': t('[spoken with the Fast voice, the Fish Audio voice was not found]'),
        refused: t('[spoken with the Fast voice, Fish Audio could not speak this line]'),
        failed: t('[spoken with the Fast voice, Fish Audio could not be reached]'),
      }[notice.reason];
    case 'fish-cloud-fallback':
      return notice.reason === 'no-key'
        ? t('[spoken with a Kez voice, add your Fish Audio key in Playtime]')
        : t('[spoken with a Kez voice, Fish Audio could not speak this line]');
    case 'substitute-pack':
      return notice.missingPackId === 'tts-zh'
        ? t(
            '[spoken with the English voice, download the Chinese voice pack in Playtime for a better fit]',
          )
        : t(
            '[spoken with the Chinese voice, download the English voice pack in Playtime for a better fit]',
          );
  }
}

/** Returns why the recogniser on this device replaces the online one. */
export function localSttText(error: unknown): string {
  switch (codeOf((error as Error).cause)) {
    case 'VOICE_ELEVEN_QUOTA':
      return t('[listening on this device, your ElevenLabs account is out of credits]');
    case 'VOICE_ELEVEN_KEY_INVALID':
      return t('[listening on this device, ElevenLabs rejected your key]');
    case 'VOICE_ELEVEN_NOT_ALLOWED':
      return t('[listening on this device, ElevenLabs does not let your key recognize speech]');
    default:
      return t('[listening on this device, online speech recognition is not available right now]');
  }
}

/** Returns which voice pack the user has to download. */
function missingPackNotice(packId: string): string {
  switch (packId) {
    case 'tts-zh':
      return t('[voice unavailable, download the Chinese voice pack in Playtime]');
    case 'tts-kokoro':
      return t('[voice unavailable, download the Kokoro voice pack in Playtime]');
    case 'tts-en':
      return t('[voice unavailable, download the English voice pack in Playtime]');
    default:
      return t('[voice unavailable, download the local voice pack in Playtime]');
  }
}
