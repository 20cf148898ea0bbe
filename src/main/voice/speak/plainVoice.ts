import { VOICES } from 'lorewright';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import type { SpokenGender } from '../fish/voices';

/** Male voices that are no longer offered. */
const LEGACY_MEN = new Set(
  `
  IKne3meq5aSn9XLyUdCD TX3LPaxmHKxFdv7VOQHJ bIHbv24MWmeRgasZH58o CwhRBWXzGAHq8TQ4Fs17
  JBFqnCBsd6RMkjVDRZzb cjVigY5qzO86Huf0OWal iP95p4xoKVk53GoZ742B nPczCjzI2devNBz1zQrb
  onwK4e9ZLuTAKqWW03F9 pNInz6obpgDQGcFmaJgB enzbGixeo55iqn1QxbbC pCL8Ua4MoAGISUaDmw69
  pqHfZKP75CvOlQylNhV4 PerZoH0r6nxBZXCoIPpv UzI1NsMEV3ni5JRkRSls RcEmXcISaHUgHOU4uNTz
  7squ7rvxEIZ2rYy7KYPP M5E055lOUxMi0kJpGyE9 507tTFX0IPtqFzGd1CAL`
    .trim()
    .split(/\s+/),
);

/** Returns the gender of a voice. `genderHint` is for unknown voices. */
export function voiceGenderFor(voiceId: string, genderHint?: string): SpokenGender {
  const gender = VOICES.find(({ id }) => id === voiceId)?.gender;
  if (gender) return gender === 'male' ? 'male' : 'female';
  if (isPoolVoiceId(voiceId)) return LEGACY_MEN.has(voiceId) ? 'male' : 'female';
  return genderHint === 'male' ? 'male' : 'female';
}
