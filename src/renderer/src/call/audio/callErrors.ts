import { codeOf } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import { errorMessageOf } from '#shared/ipc/rejection';
import { t } from '../../i18n/lang';
import { isRefusal } from './micAccess';

/** The property in which an error carries the set-up step that failed. */
const STAGE_PROPERTY = '__kezCallSetupStage';

export type CallSetupStage = 'mic_capture' | 'audio_graph' | 'stt_boot';

/** Notes the failed step on an error, and returns it. */
export const tagCallSetupStage = (error: unknown, stage: CallSetupStage): unknown =>
  error instanceof Error || error instanceof DOMException
    ? Object.assign(error, { [STAGE_PROPERTY]: stage })
    : Object.assign(new Error(String(error)), { [STAGE_PROPERTY]: stage });

const KNOWN_NAMES = new Set(
  'NotAllowedError SecurityError NotFoundError NotReadableError OverconstrainedError AbortError NotSupportedError InvalidStateError InvalidAccessError NetworkError TimeoutError UnknownError OperationError EncodingError QuotaExceededError DataError Error TypeError RangeError ReferenceError SyntaxError WorkerLoadError ModelLoadError'.split(
    ' ',
  ),
);

/** Returns what analytics may know about a call that couldn't start. */
export function callSetupFailureProps(error: unknown): { stage: string; error_name: string } {
  const { name } = error as Error;
  return { stage: stageOf(error), error_name: KNOWN_NAMES.has(name) ? name : 'other' };
}

function stageOf(error: unknown): string {
  const { name, [STAGE_PROPERTY]: stage } = error as Error & { [STAGE_PROPERTY]?: CallSetupStage };
  if (stage) return stage === 'mic_capture' && isRefusal(error) ? 'mic_permission' : stage;
  const code = codeOf(error) ?? '';
  if (/^(VOICE_(NO_SESSION|RATE_LIMITED|NOT_CONFIGURED)$|PROXY_)/.test(code)) {
    return 'proxy_session';
  }
  if (/^VOICE_(ELEVEN_|NOT_IN_LIBRARY$)/.test(code)) return 'tts_or_voice_connect';
  if (isRefusal(error)) return 'mic_permission';
  return /^(NotFound|NotReadable|Overconstrained)Error$/.test(name) ? 'mic_capture' : 'other';
}

const VOICE_ERRORS: Readonly<Record<string, Message>> = {
  VOICE_NO_SESSION: msg('Sign in to use voice calls.'),
  VOICE_ELEVEN_QUOTA: msg('Your ElevenLabs account is out of credits.'),
  VOICE_ELEVEN_KEY_INVALID: msg('ElevenLabs rejected your key. Check it in Playtime.'),
  VOICE_ELEVEN_NOT_ALLOWED: msg(
    'ElevenLabs does not allow this with your key. Check its permissions there. On a free plan, try without a VPN or on another network.',
  ),
  VOICE_RATE_LIMITED: msg('Too many requests right now. Wait a little and try again.'),
  VOICE_NOT_CONFIGURED: msg('Voice service is not available right now.'),
  VOICE_NOT_IN_LIBRARY: msg(
    'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.',
  ),
};

/** Returns a message for the user about a call that couldn't start. */
export function friendlyError(error: unknown): string {
  const message = VOICE_ERRORS[codeOf(error) ?? ''];
  if (message) return t(message);
  const { name } = error as Error;
  if (name === 'NotFoundError' || /device not found/i.test(errorMessageOf(error))) {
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
