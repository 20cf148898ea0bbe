import { codeOf } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import type { Translate } from '../../i18n/lang';

const TROUBLES: Readonly<Record<string, Message | null>> = {
  VOICE_NO_SESSION: null,
  VOICE_LIBRARY_UNAVAILABLE: msg('This voice is no longer available.'),
  VOICE_NOT_IN_LIBRARY: msg(
    'This voice is not in your ElevenLabs library. Add it there, or pick a different voice.',
  ),
  VOICE_NEEDS_PAID_PLAN: msg(
    'Free ElevenLabs plans cannot play this voice through your key. Pick one of your own voices.',
  ),
  VOICE_ELEVEN_QUOTA: msg('Your ElevenLabs account is out of credits.'),
  VOICE_ELEVEN_KEY_INVALID: msg('ElevenLabs rejected your key. Check it in Playtime.'),
  VOICE_ELEVEN_NOT_ALLOWED: msg(
    'ElevenLabs does not allow this with your key. Check its permissions there. On a free plan, try without a VPN or on another network.',
  ),
  VOICE_PACK_MISSING: msg('Download a voice pack in Playtime to hear a sample.'),
  VOICE_LANGUAGE_UNSPOKEN: msg(
    'No voice on this device speaks your language. Choose Kez voices or your ElevenLabs key in Playtime.',
  ),
  VOICE_LANGUAGE_NEEDS_KOKORO: msg(
    'This voice does not speak your language. Choose Kokoro in Playtime.',
  ),
  SPEECH_RUNTIME_FAILED: msg('Local speech cannot run on this install.'),
};

/** Returns why a sample couldn't be played; `null` if that only needs a sign-in. */
export function sampleTrouble(failure: unknown, t: Translate): string | null {
  const text = TROUBLES[codeOf(failure) ?? ''];
  return text === null ? null : t(text ?? msg('Sample unavailable right now.'));
}
