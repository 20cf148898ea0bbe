import type { Character } from '#shared/character';
import type { CompanionGender } from '#shared/creation';
import { isRecord } from '#shared/json';
import { condense } from '../creation/descriptions';
import { fillPersonaPlaceholders } from '../personaPlaceholders';

const REGEN_FALLBACK_TEXT_MAX = 600;

/** Without it, the service draws men as women in a shirt. */
const MALE_PORTRAIT_PREFIX = 'solo, 1boy, male focus, masculine, fully clothed. ';
const PORTRAIT_FRAMING_SUFFIX =
  'A single character in a medium shot from the waist up. The whole head is visible, with empty space above it. They face the viewer and look at the camera, never seen from behind, and it is not a close-up of the face. The background is softly blurred and fits the character, with shallow depth of field, and the character is in sharp focus.';
const BEASTKIN =
  ' Beastkin: a fully human face and body with smooth human skin and no fur on them; fur only on the animal ears and tail.';

interface Subject {
  subject: string;
  tone?: string;
  beastkin?: boolean;
  gender?: CompanionGender;
}

/** What the portrait service is told to draw. */
export function assemblePortraitPrompt({ subject, tone, beastkin, gender }: Subject): string {
  const mood = tone?.replace(/\s+/g, ' ').trim();
  return [
    gender === 'male' ? MALE_PORTRAIT_PREFIX : '',
    `${subject.trim().replace(/[.\s]+$/, '')}. ${PORTRAIT_FRAMING_SUFFIX}`,
    mood ? ` Their expression, pose and body language convey: ${mood}.` : '',
    beastkin ? BEASTKIN : '',
  ]
    .join('')
    .replace(/\s*[—–]\s*/g, ', ');
}

export interface PortraitPrompt {
  prompt: string;
  gender: CompanionGender;
}

/** How to draw a companion anew; null when nothing is known of them. */
export function buildRegenPortraitPrompt(character: Character): PortraitPrompt | null {
  const sheet = character.metadata.lorewright_sheet;
  const subject = isRecord(sheet) ? sheet.image_prompt : undefined;
  if (isRecord(sheet) && typeof subject === 'string' && subject) {
    const gender = genderOf(sheet.gender);
    const tone = isRecord(sheet.personality) ? sheet.personality.tone : undefined;
    return {
      gender,
      prompt: assemblePortraitPrompt({
        subject,
        tone: typeof tone === 'string' ? tone : undefined,
        beastkin: sheet.background === 'beastkin',
        gender,
      }),
    };
  }
  const name = character.name.trim();
  const { source, expanded } = character.persona;
  const short = (text: string) =>
    condense(fillPersonaPlaceholders(text, { charName: name }), 6, REGEN_FALLBACK_TEXT_MAX);
  const known = [
    condense(character.description ?? '', 6, REGEN_FALLBACK_TEXT_MAX),
    short(source) || short(expanded),
  ]
    .filter(Boolean)
    .join(' ');
  if (!known && !name) return null;
  const who = `A character portrait of ${name || 'a companion'}`;
  return {
    gender: 'other',
    prompt: assemblePortraitPrompt({ subject: known ? `${who}. ${known}` : who }),
  };
}

function genderOf(value: unknown): CompanionGender {
  const gender = typeof value === 'string' ? value.toLowerCase() : '';
  return gender === 'male' || gender === 'female' ? gender : 'other';
}
