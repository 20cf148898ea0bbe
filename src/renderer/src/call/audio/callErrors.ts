import { errorMessageOf } from '#shared/ipc/rejection';
import type { SpeechNotice } from '#shared/voice/speech';
import { t } from '../../i18n/lang';
import { isRefusal } from './micAccess';

/** Where a property of an error names the step of a call's set-up that it broke. */
const STAGE_KEY = '__kezCallSetupStage';

export type CallSetupStage = 'mic_capture' | 'audio_graph' | 'stt_boot';

/** Marks an error with the step that it broke, and hands it back. */
export const tagCallSetupStage = (error: unknown, stage: CallSetupStage): unknown =>
  error instanceof Error || error instanceof DOMException
    ? Object.assign(error, { [STAGE_KEY]: stage })
    : Object.assign(new Error(String(error)), { [STAGE_KEY]: stage });

const KNOWN_NAMES = new Set(
  'NotAllowedError SecurityError NotFoundError NotReadableError OverconstrainedError AbortError NotSupportedError InvalidStateError InvalidAccessError NetworkError TimeoutError UnknownError OperationError EncodingError QuotaExceededError DataError Error TypeError RangeError ReferenceError SyntaxError WorkerLoadError ModelLoadError'.split(
    ' ',
  ),
);

/** What analytics learn of a call that could not start. */
export function callSetupFailureProps(error: unknown): { stage: string; error_name: string } {
  const { name } = error as Error;
  return { stage: stageOf(error), error_name: KNOWN_NAMES.has(name) ? name : 'other' };
}

function stageOf(error: unknown): string {
  const { name, [STAGE_KEY]: stage } = error as Error & { [STAGE_KEY]?: CallSetupStage };
  const message = errorMessageOf(error);
  if (stage) return stage === 'mic_capture' && isRefusal(error) ? 'mic_permission' : stage;
  if (/VOICE_(NO_SESSION|RATE_LIMITED|NOT_CONFIGURED)|PROXY_/.test(message)) return 'proxy_session';
  if (/VOICE_(ELEVEN_|NOT_IN_LIBRARY)/.test(message)) return 'tts_or_voice_connect';
  if (isRefusal(error)) return 'mic_permission';
  return /^(NotFound|NotReadable|Overconstrained)Error$/.test(name) ? 'mic_capture' : 'other';
}

/** Why a call could not start, for the user. */
export function friendlyError(error: unknown): string {
  const { name } = error as Error;
  const message = errorMessageOf(error);
  const says = (code: string) => message.includes(code);
  if (says('VOICE_NO_SESSION')) return t('Sign in to use voice calls.');
  if (says('VOICE_ELEVEN_QUOTA')) return t('Your ElevenLabs account is out of credits.');
  if (says('VOICE_ELEVEN_KEY_INVALID')) {
    return t('ElevenLabs rejected your key. Check it in Playtime.');
  }
  if (says('VOICE_RATE_LIMITED')) {
    return t('Too many requests right now. Wait a little and try again.');
  }
  if (says('VOICE_NOT_CONFIGURED')) return t('Voice service is not available right now.');
  if (says('VOICE_NOT_IN_LIBRARY')) {
    return t(
      'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.',
    );
  }
  if (name === 'NotFoundError' || /device not found/i.test(message)) {
    return t('No microphone was found. Connect one and try again.');
  }
  if (/^(NotReadable|Abort|Overconstrained)Error$/.test(name)) {
    return t(
      'Your microphone could not be opened. Close other apps that use it, or pick a different microphone in your sound settings, then try again.',
    );
  }
  if (isRefusal(error)) return t('Microphone access is off for Kez.');
  if (name === 'TimeoutError') {
    return t('Voice recognition took too long to download. Check your connection and try again.');
  }
  if (name === 'ModelLoadError') {
    return t('Voice recognition could not start. Check your connection and try again.');
  }
  return t('Voice call failed to start. Try again in a moment.');
}

/** Says that a companion speaks with another voice than hers, and what would change that. */
export function ttsNoticeText(notice: SpeechNotice): string {
  switch (notice.kind) {
    case 'library-voice-unavailable':
      return t(
        '[spoken with a similar Kez voice, their Voice Library voice is no longer available]',
      );
    case 'own-voice-stand-in':
      return {
        'no-key': t(
          '[speaking with a Kez voice, add your ElevenLabs key in Playtime to hear their own voice]',
        ),
        'key-invalid': t('[speaking with a Kez voice, ElevenLabs rejected your key]'),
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

/** Says which voices have to be downloaded before a companion can be heard. */
export function missingPackNotice(packId: string): string {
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
