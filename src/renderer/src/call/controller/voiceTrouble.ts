import { codeOf } from '#shared/codedError';
import { errorMessageOf } from '#shared/ipc/rejection';
import { t } from '../../i18n/lang';
import { missingPackNotice } from '../audio/callErrors';

/** Why a companion's line can't be heard. */
export function voiceTroubleText(error: unknown): string {
  const [, packId] = /VOICE_PACK_MISSING:\s*([\w-]+)/.exec(errorMessageOf(error)) ?? [];
  if (packId) return missingPackNotice(packId);
  switch (codeOf(error)) {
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
    case 'SPEECH_RUNTIME_FAILED':
      return t('[voice unavailable, local speech cannot run on this install]');
    default:
      return t('[voice unavailable right now]');
  }
}
