import { createHash } from 'node:crypto';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type Rolled, rollFields } from 'lorewright';
import { chanceOf } from '../../art/kit/chance';
import type { ArtStyle } from '../../art/people/styles';
import type { Row, Sitter, State } from './state';

// Made-up players and companions, to browse in a development run.

const SHARED = 72;
/** Players without a name here are shown by a part of their id. */
// biome-ignore format: a table
const MAKERS = [
  'Marta', 'lowtide', 'Tobias', 'noor_k', 'Ines', 'pixelmoth', 'Dana', 'Old Pete', 'yuki',
  'Bram', 'softserve', 'Amara', 'Lev', 'quietstorm', 'Pilar', 'hexnut', 'Joon', '',
].map((preferred_name) => ({ user_id: idOf(`maker ${preferred_name}`), preferred_name }));
const GENDERS = ['female', 'male', 'other', 'female', 'male'] as const;
const DYNAMICS = ['partner-in-crime', 'chill-friend', 'challenger'] as const;
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
const DAY_MS = 24 * 60 * 60 * 1000;

/** Adds the players and their shared companions, unless an earlier run has. */
export function populateWorld({ tables }: State): void {
  const { one: rng, pick } = chanceOf('the world');
  const { characters = [], profiles = [], character_library = [] } = tables;
  Object.assign(tables, { characters, profiles, character_library });
  if (profiles.some(({ user_id }) => user_id === MAKERS[0]?.user_id)) return;
  profiles.push(...MAKERS);

  const names: string[] = [];
  for (let i = 0; i < SHARED; i++) {
    const gender = pick(GENDERS);
    const person = rollFields({ gender, dynamic: pick(DYNAMICS), avoidNames: names, rng });
    names.push(person.name);
    const row = rowOf(person, i, pick(MAKERS).user_id);
    characters.push(row);
    // A few are in many libraries, most in one or two.
    for (const { user_id } of MAKERS.slice(0, Math.floor(MAKERS.length * rng() ** 3))) {
      character_library.push({ user_id, character_id: row.id, source: 'world' });
    }
  }
}

function rowOf(person: Rolled, i: number, owner: string): Row {
  const { name, gender, card_line, personality, backstory, image_prompt } = person;
  const id = idOf(`companion ${i} ${name}`);
  const day = new Date(Date.UTC(2026, 11, 30) - i * 3 * DAY_MS).toISOString();
  const tag = [...createHash('sha256').update(id).digest().subarray(0, 4)];
  return {
    id,
    owner,
    name,
    kind: 'custom',
    shared: true,
    is_default: false,
    public_id: tag.map((byte) => LETTERS[byte % LETTERS.length]).join(''),
    persona_source: `${name}, ${card_line}. Tone: ${personality.tone}. ${backstory}`,
    persona_expanded: `You are ${name}. ${backstory}`,
    portrait_image: `${owner}/${id}.png`,
    metadata: {
      description: `${name}, ${card_line}.`,
      lorewright_sheet: { gender, image_prompt },
    },
    created_at: day,
    updated_at: day,
  };
}

/** Kept between runs, because drawing a face takes a moment. */
const DRAWN = '.cache/portraits';
let drawing: Promise<unknown> = Promise.resolve();

/**
 * Returns the portrait of a made-up companion, in full size or small. Drawn on the first request.
 */
export async function portraitOf({ tables }: State, name: string) {
  const [, owner, id, kind] = /^portraits\/([^/]+)\/([^/.]+)\.(png|thumb\.webp)$/.exec(name) ?? [];
  const row = tables.characters?.find((each) => each.id === id && each.owner === owner);
  if (!id || !row || !isMadeUp(row)) return undefined;
  const png = await drawWorldPortrait(row);
  if (kind === 'png') return { type: 'image/png', bytes: png };
  const { default: sharp } = await import('sharp');
  return { type: 'image/webp', bytes: await sharp(png).resize(420).webp().toBuffer() };
}

/** Returns whether a companion is a made-up one. */
export const isMadeUp = ({ owner }: Row) => MAKERS.some(({ user_id }) => user_id === owner);

/** Returns the person in a made-up companion's portrait. */
export async function sitterOf({ id, metadata }: Row): Promise<Sitter> {
  const { image_prompt, gender } = (metadata as { lorewright_sheet: Rolled }).lorewright_sheet;
  // Imported here, because few runs need it.
  const { readDescription } = await import('../../art/people/reading');
  return { description: { ...readDescription(image_prompt), gender }, seed: String(id) };
}

/** Draws a missing portrait. Draws them one after another, in the order of the requests. */
export async function drawWorldPortrait(row: Row, style?: ArtStyle): Promise<Buffer> {
  const file = join(DRAWN, `${[row.id, style].filter(Boolean).join(' ')}.png`);
  const kept = () => readFile(file).catch(() => null);
  const turn = drawing.then(async () => (await kept()) ?? draw(file, row, style));
  drawing = turn.catch(() => {});
  return (await kept()) ?? turn;
}

async function draw(file: string, row: Row, style?: ArtStyle): Promise<Buffer> {
  const { drawPortrait } = await import('../../art/people/portrait');
  const { description, seed } = await sitterOf(row);
  const portrait = await drawPortrait(description, seed, { style });
  const png = await portrait.removeAlpha().png({ palette: true, quality: 90 }).toBuffer();
  await mkdir(DRAWN, { recursive: true });
  await writeFile(file, png);
  return png;
}

/** Returns an id that is always the same for the same words. */
export function idOf(words: string): string {
  const hex = createHash('sha256').update(words).digest('hex');
  return hex.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12}).*$/, '$1-$2-4$3-8$4-$5');
}
