import type { CharacterSheet } from 'lorewright';
import { LOOKS } from '#shared/looks';
import { joinSentences } from '../../talk/sentences';

/** The lengths that fit on a card. */
const DESCRIPTION_MAX = 120;
const SPECIES_MAX = 32;
const CLAUSE_MAX = 40;
/** A persona that tells the story has at least this share of its long words. */
const STORY_KEPT = 0.3;

const collapse = (text: string) => text.replace(/\s+/g, ' ').trim();
const withoutDashes = (text: string) => text.replace(/\s*[—–]\s*/g, ', ');
const lowerFirst = (text: string) => text.charAt(0).toLowerCase() + text.slice(1);
const cut = (text: string, max: number) =>
  text.length > max ? `${text.slice(0, max).trimEnd()}…` : text;
const filled = (texts: readonly string[]) => texts.map((text) => text.trim()).filter(Boolean);

const startsWith = (text: string, start: string) =>
  text.toLowerCase().startsWith(start.toLowerCase());
const holds = (text: string, part: string) => text.toLowerCase().includes(part.toLowerCase());
const without = (text: string, start: string) =>
  startsWith(text, start) ? text.slice(start.length) : text;

/** Matches a sentence. A full stop within a number, as in "7.40", doesn't end it. */
const SENTENCE = /[^.!?。！？].*?(?:[.!?]+["”’)]*(?!\w)|[。！？]+["”’)」』）]*)/g;

/** Returns the first sentences of a text, cut to a maximum length. */
export function condense(text: string, maxSentences: number, maxChars: number): string {
  const plain = collapse(text);
  const sentences = plain.match(SENTENCE) ?? [plain];
  const first = sentences.slice(0, maxSentences).map((sentence) => sentence.trim());
  return cut(joinSentences(first), maxChars);
}

function buildAppearanceSummary(appearance: CharacterSheet['appearance']): string {
  const { overall, outfit, hair, eyes, height, build } = appearance;
  const list = (texts: readonly string[], max: number) => filled(texts).slice(0, max).join(', ');
  const parts = [
    ['', condense(overall, 1, 160)],
    ['Wears: ', condense(outfit, 2, 280)],
    ['Hair: ', hair.trim()],
    ['Eyes: ', eyes.trim()],
    ['', filled([height, build]).join(', ')],
    ['Accessories: ', list(appearance.accessories, 3)],
    ['Features: ', list(appearance.distinguishing_features, 2)],
  ] as const;
  return parts
    .filter(([, text]) => text)
    .map(([label, text]) => `${label}${text}${/[.…]$/.test(text) ? '' : '.'}`)
    .join(' ');
}

const storyOf = (sheet: CharacterSheet) => condense(sheet.backstory, 4, 600);

/** Returns the persona, with the companion's story if the model has left that out. */
export function withStory(persona: string, sheet: CharacterSheet): string {
  const story = storyOf(sheet);
  const words = new Set(story.replaceAll(sheet.name, '').match(/\p{L}{6,}/gu));
  const kept = [...words].filter((word) => holds(persona, word.slice(0, 5)));
  if (kept.length >= STORY_KEPT * words.size) return persona;
  return `${persona}\n\nWhat has happened to you: ${story}`;
}

/** Returns the text that a persona is expanded from. */
export function buildPersonaBlurb(sheet: CharacterSheet): string {
  const { name, age, age_note, personality, player_dynamic } = sheet;
  const species = sheet.species_detail.trim() || sheet.background;
  const appearance = buildAppearanceSummary(sheet.appearance);
  return [
    `${name}, ${species}, age ${age}${age_note ? ` (${age_note})` : ''}.`,
    `Tone: ${personality.tone}`,
    `Values: ${personality.values.join(', ')}`,
    `Quirks: ${personality.quirks.join(', ')}`,
    `Fears: ${personality.fears.join(', ')}`,
    player_dynamic?.trim() && `With the player: ${player_dynamic}`,
    `Voice: ${sheet.voice_style}`,
    sheet.punctuation === 'deliberate' &&
      'Texting style: ends every sentence with a period, flat and deliberate, even in relaxed chat.',
    appearance && LOOKS + appearance,
    `Backstory: ${storyOf(sheet)}`,
  ]
    .filter(Boolean)
    .join('\n');
}

type Kind = Pick<CharacterSheet, 'name' | 'background' | 'species_detail'>;

export function speciesTag({ name, background, species_detail }: Kind): string {
  if (background === 'human') return 'human';
  const first = (species_detail.split(/[,;.]|\bwith\b/i)[0] ?? '').trim();
  const bare = without(without(first, `${name} is `), `${name} was `);
  const tag = bare.replace(/^(a|an|the)\s+/i, '').trim();
  const isNamed = name !== '' && holds(tag, name);
  return lowerFirst(tag && tag.length <= SPECIES_MAX && !isNamed ? tag : background);
}

/** Returns the line on a companion's card. */
export function buildDescription(sheet: CharacterSheet): string {
  const { name, card_line } = sheet;
  const line = collapse(withoutDashes(card_line)).replace(/[.\s]+$/, '');
  const unnamed = without(line, name);
  // Only remove the name if it is a whole word: "Liv" also begins "lives by the sea".
  const rest = /^(,?\s|$)/.test(unnamed) ? unnamed.replace(/^,?\s+/, '') : line;
  return rest ? cut(`${name}, ${lowerFirst(rest)}.`, DESCRIPTION_MAX) : derivedDescription(sheet);
}

const BEGINS_A_SENTENCE =
  /^(is|was|has|had|speaks|talks|tends|likes|loves|often|always|usually|carries)\b/i;

/** Builds the card's line from the character sheet, if the model wrote none. */
function derivedDescription(sheet: CharacterSheet): string {
  const { name, personality } = sheet;
  const first = (personality.tone.split(/[,;.]/)[0] ?? '').trim();
  const bare = without(first, `${name} `);
  const fits =
    bare && bare.length <= CLAUSE_MAX && !BEGINS_A_SENTENCE.test(bare) && !holds(bare, name);
  const clause = fits ? `${lowerFirst(bare)} ` : '';
  return cut(withoutDashes(`${name}, a ${clause}${speciesTag(sheet)}.`), DESCRIPTION_MAX);
}
