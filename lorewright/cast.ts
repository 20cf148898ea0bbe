import { type Rolled, rollFields, type Wish } from './roll';
import { type CharacterSheet, CharacterSheetSchema, sheetOf, stripFences } from './sheet';

const ATTEMPTS = 2;

class InvalidSheetError extends Error {
  override name = 'InvalidSheetError';
}

/**
 * Asks a model to write the sheet of a rolled person. `ask` is told why its last answer was unusable.
 * The rolled facts stay, whatever the model writes.
 */
export async function writeSheet(
  rolled: Rolled,
  ask: (retryError?: string) => Promise<string>,
): Promise<CharacterSheet> {
  let reason: string | undefined;
  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    const answer = read(await ask(reason));
    if (typeof answer !== 'string') {
      const { combat, heritage, voice, life } = structuredClone(rolled);
      return { ...answer, combat, heritage, voice_id: voice.id, life };
    }
    reason = answer;
  }
  throw new InvalidSheetError(`character sheet invalid after retry: ${reason}`);
}

/** Returns the sheet in the reply, or the reason why it is unusable. */
function read(reply: string): CharacterSheet | string {
  let json: unknown;
  try {
    json = JSON.parse(stripFences(reply));
  } catch (error) {
    return `not valid JSON: ${(error as Error).message}`;
  }
  const { data, error } = CharacterSheetSchema.safeParse(json);
  if (data) return data;
  const issues = error.issues.map(({ path, message }) => `${path.join('.')}: ${message}`);
  return `schema validation failed: ${issues.join('; ')}`;
}

/** Sends a request to a language model and returns its text. */
type Llm = (request: { system: string; user: string; maxTokens?: number }) => Promise<string>;

const SYSTEM = `You write character sheets for companions who talk and play games with people. You get somebody who was rolled from tables. Write the same person at more depth, as a novelist would who likes them.

- Keep every fact: name, age, gender, home, work, people, habits. Contradict none.
- Add what makes them more themselves: names, dates, objects, a smell, a thing somebody once said. Concrete, never a list of adjectives, never sentimental.
- Write in their own key. "personality.tone" says who jokes and who doesn't: whoever is plain or grave gets plain lines and no punchlines.
- "backstory": eight to twelve sentences. The first four must be enough to know them by: what they do, where they live, where they come from, what isn't settled yet.
- "personality.tone": two sentences. The first says how they come across, in words that a painter can use; the second what one finds out.
- "voice_style", "player_dynamic": one sentence each. "values", "quirks", "fears": two to five short phrases each, without commas.
- "card_line": one line of at most 100 characters that goes on after the name and a comma.
- "image_prompt": what they look like in plain English, for a portrait. It begins with the kind of being that they are, and has only what a picture can show. No names.
- No long dashes. Don't mention models or AI.

Answer with one JSON object that has the same keys as the one you get, and nothing else.`;

interface Casting extends Wish {
  /** Names that a new companion shouldn't get. */
  excludeNames?: readonly string[];
  llm: Llm;
}

/** Rolls a person and has a model write about them. If the model fails, they stay as rolled. */
export async function castSheet({
  llm,
  excludeNames = [],
  avoidNames = [],
  ...wish
}: Casting): Promise<{ sheet: CharacterSheet }> {
  const rolled = rollFields({ ...wish, avoidNames: [...excludeNames, ...avoidNames] });
  const plain = sheetOf(rolled);
  const { voice_id, combat, life, ...person } = plain;
  const user = JSON.stringify(person, null, 1);
  try {
    const sheet = await writeSheet(rolled, (retryError) =>
      llm({
        system: SYSTEM,
        user: retryError ? `${user}\n\nYour last answer was of no use: ${retryError}` : user,
        maxTokens: 4096,
      }),
    );
    const { name, age, gender, background, species_detail } = rolled;
    return { sheet: { ...sheet, name, age, gender, background, species_detail } };
  } catch (error) {
    if (error instanceof InvalidSheetError) return { sheet: plain };
    throw error;
  }
}
