import type { FishFailure } from '#shared/voice/voices';
import { openFishStream, synthesizeFish } from '../fish/client';
import { fishFailureReason, rememberedFishFailure, rememberFishFailure } from '../fish/failures';
import { planFishVoice } from '../fish/voices';
import { resolveFishKey } from '../keys';
import type { Delivery } from './delivery';
import { detectSpokenLanguage } from './language';
import type { PlainLine } from './onDevice';
import { voiceGenderFor } from './plainVoice';

/** The longest text that a service takes which somebody else pays for. */
export const MAX_TTS_CHARS = 2500;

/** Has Fish Audio speak a line with the user's key, or tells why it doesn't. */
export async function speakWithFish<T>(
  { characterId, text, language: written, voiceId, genderHint, config }: PlainLine,
  delivery: Delivery<T>,
): Promise<{ spoken: T } | { reason: FishFailure }> {
  const key = await resolveFishKey();
  if (!key) return { reason: 'no-key' };
  const language = detectSpokenLanguage(text, written);
  const override = config?.fish_voice_overrides?.[characterId];
  const voice = planFishVoice(override, voiceGenderFor(voiceId, genderHint), language);
  const known = rememberedFishFailure(key, voice.id);
  if (known) return { reason: known };
  const line = { text: text.slice(0, MAX_TTS_CHARS), voice, language };
  try {
    const spoken =
      delivery.stage === 'clip'
        ? delivery.clip(await synthesizeFish(key, line))
        : await delivery.audio(await openFishStream(key, line));
    return { spoken };
  } catch (error) {
    const reason = fishFailureReason(error);
    rememberFishFailure(key, voice.id, reason);
    return { reason };
  }
}
