import { baseLanguage } from '#shared/i18n/languages';
import { clamp } from '#shared/numbers';

export type SpokenGender = 'female' | 'male';

/** A voice of Fish Audio with its settings. */
export interface FishVoice {
  id: string;
  name: string;
  speed: number;
  volume: number;
  source: 'override' | 'auto';
}

/** A voice that the user has picked. */
interface FishOverride {
  id: string;
  name: string;
  speed?: number;
}

const DEFAULT_SPEED = 1.3;
const WEB_SITE = 'fish.audio';
const VOICE_ID = /^[0-9a-f]{32}$/;

const defaultVoice = (id: string, name: string, speed: number, volume: number): FishVoice => ({
  id,
  name,
  speed,
  volume,
  source: 'auto',
});

type Pair = Record<SpokenGender, FishVoice>;

/** For all languages without voices of their own. */
const ENGLISH: Pair = {
  female: defaultVoice('97eda32449cf443bbc4b8782853ca554', 'Japanese woman', 1.45, -1),
  male: defaultVoice('45e74f1d840842afaf3e0f50006fc9e7', 'English man', 1.25, 2),
};
const FISH_VOICES: Partial<Record<string, Pair>> = {
  ja: {
    female: defaultVoice('97eda32449cf443bbc4b8782853ca554', 'Japanese woman', 1.25, -1),
    male: defaultVoice('297a6fd278df47c3b9da9bfdf55ac89a', 'Japanese man', 1.15, -1),
  },
  zh: {
    female: defaultVoice('c45cfee333d140189cdc36e36d241c5e', 'Chinese woman', 1.3, 0),
    male: defaultVoice('d9956cb243a34292afc9b42ad3964f73', 'Chinese man', 1.05, 0),
  },
};

const clampFishSpeed = (speed?: number): number =>
  speed !== undefined && Number.isFinite(speed) ? clamp(speed, 0.5, 2) : DEFAULT_SPEED;

/** Returns the voice that the user has picked, or the default for this gender and language. */
export function planFishVoice(
  override: FishOverride | undefined,
  gender: SpokenGender,
  language: string,
): FishVoice {
  if (override) {
    const { id, name, speed } = override;
    return { id, name, speed: clampFishSpeed(speed), volume: 0, source: 'override' };
  }
  return (FISH_VOICES[baseLanguage(language)] ?? ENGLISH)[gender];
}

/** Reads a voice id that was entered as such, or as a link to its page. */
export function parseFishVoiceRef(input: string): string | null {
  const text = input.trim();
  if (text.length > 300) return null;
  const plainId = text.toLowerCase();
  if (VOICE_ID.test(plainId)) return plainId;
  const link = /^[a-z][a-z\d+.-]*:\/\//i.test(text) ? text : `https://${text}`;
  if (!URL.canParse(link)) return null;
  const { protocol, hostname, pathname } = new URL(link);
  if (!/^https?:$/.test(protocol) || !`.${hostname}`.endsWith(`.${WEB_SITE}`)) return null;
  const parts = pathname.split('/').filter(Boolean);
  const id = parts[parts.indexOf('m') + 1]?.toLowerCase() ?? '';
  return parts.includes('m') && VOICE_ID.test(id) ? id : null;
}
