import type { FishFailure } from '#shared/voice/voices';
import { openFishStream, synthesizeFish } from '../fish/client';
import { fishFailureReason, rememberedFishFailure, rememberFishFailure } from '../fish/failures';
import { planFishVoice } from '../fish/voices';
import { resolveFishKey } from '../keys';
import type { Delivery } from './delivery';
import { detectSpokenLanguage } from './language';
import type { PlainLine } from './onDevice';
import { voiceGenderFor } from './plainVoice';

/** Longest text for services that the user doesn't pay for. */
export const MAX_TTS_CHARS = 2500;

/** Speaks a line with Fish Audio and the user's key. Returns the reason if that fails. */
export async function speakWithFish<T>(
  { characterId, text, language: written, voiceId, genderHint, config }: PlainLine,
  delivery: Delivery<T>,
): Promise<{ spoken: T } | { reason: FishFailure }> {
  const key = await resolveFishKey();
  if (!key) return { reason: 'no-key' };
  const language = detectSpokenLanguage(text, written);
  const override = config?.fish_voice_overrides?.[characterId];
  const voice = planFishVoice(override, voiceGenderFor(voiceId, genderHint), language);
  const earlierFailure = rememberedFishFailure(key, voice.id);
  if (earlierFailure) return { reason: earlierFailure };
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
