import { z } from 'zod';
import type { Character } from '#shared/character';
import type { CompanionGender } from '#shared/creation';
import { fillPersonaPlaceholders } from '../../talk/personaPlaceholders';
import { condense, speciesTag } from '../creation/descriptions';

const REGEN_FALLBACK_TEXT_MAX = 600;
const MOOD_MAX = 300;

/** Without it, the service draws men as women in a shirt. */
const MALE_PORTRAIT_PREFIX = 'solo, 1boy, male focus, masculine, fully clothed. ';
const PORTRAIT_FRAMING_SUFFIX =
  'A single character in a medium shot from the waist up. The whole head is visible, with empty space above it. They face the viewer and look at the camera, never seen from behind, and it is not a close-up of the face. The background is softly blurred and fits the character, with shallow depth of field, and the character is in sharp focus.';
const BEASTKIN =
  ' Beastkin: a fully human face and body with smooth human skin and no fur on them; fur only on the animal ears and tail.';
/** Else the service draws a person, whoever it is. */
const ANY_BEING =
  ' Draw exactly the kind of being that is described here: an animal as that animal, a thing as that thing, and only a human as a human.';

interface Subject {
  subject: string;
  /** What they are, such as "fox spirit". */
  being?: string;
  tone?: string;
  beastkin?: boolean;
  gender?: CompanionGender;
}

/** What the portrait service is told to draw. */
function assemblePortraitPrompt(order: Subject): string {
  const { subject, being, tone = '', beastkin, gender } = order;
  // What one finds out about somebody later doesn't show in their face.
  const mood = condense(tone, 1, MOOD_MAX).replace(/\.$/, '');
  const isNamed = !being || subject.toLowerCase().includes(being.toLowerCase());
  return [
    gender === 'male' ? MALE_PORTRAIT_PREFIX : '',
    isNamed ? '' : `Kind of being: ${being}. `,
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

/** What a portrait needs of a character sheet. One from elsewhere may have no more than this. */
const SitterSchema = z.object({
  image_prompt: z.string().min(1),
  gender: z
    .string()
    .toLowerCase()
    .pipe(z.enum(['female', 'male', 'other']))
    .catch('other'),
  name: z.string().catch(''),
  background: z.string().catch('human'),
  species_detail: z.string().catch(''),
  personality: z.object({ tone: z.string().catch('') }).catch({ tone: '' }),
});
type Sitter = z.infer<typeof SitterSchema>;

/** How to draw somebody who has a character sheet. */
export function portraitPromptOf(sheet: Sitter): PortraitPrompt {
  const { image_prompt: subject, gender, background, personality } = sheet;
  const being = background === 'human' ? undefined : speciesTag(sheet);
  const beastkin = background === 'beastkin';
  return {
    gender,
    prompt: assemblePortraitPrompt({ subject, being, tone: personality.tone, beastkin, gender }),
  };
}

/** How to draw a companion anew; null when nothing is known of them. */
export function buildRegenPortraitPrompt(character: Character): PortraitPrompt | null {
  const { data: sitter } = SitterSchema.safeParse(character.metadata.lorewright_sheet);
  if (sitter) return portraitPromptOf(sitter);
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
    prompt: assemblePortraitPrompt({ subject: known ? `${who}. ${known}` : who }) + ANY_BEING,
  };
}
