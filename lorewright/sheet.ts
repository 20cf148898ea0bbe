import { z } from 'zod';
import type { Rolled } from './roll';

const text = z.string().trim().min(1);
const texts = z.array(z.string());

/** The description of a person, written by a model or rolled. */
export const CharacterSheetSchema = z.object({
  name: text,
  age: z.coerce.number(),
  age_note: z.string().nullish(),
  gender: z.enum(['female', 'male', 'other']),
  background: text,
  species_detail: z.string(),
  heritage: z.string().optional(),
  personality: z.object({ tone: text, values: texts, quirks: texts, fears: texts }),
  player_dynamic: z.string().optional(),
  voice_style: text,
  punctuation: z.enum(['deliberate', 'casual']).catch('casual'),
  appearance: z.object({
    overall: z.string(),
    skin: z.string().optional(),
    hair: z.string(),
    eyes: z.string(),
    height: z.string(),
    build: z.string(),
    outfit: z.string(),
    accessories: texts,
    distinguishing_features: texts,
  }),
  backstory: text,
  card_line: z.string(),
  image_prompt: text,
  combat: z.object({ weapon: z.string(), style: z.string() }).optional(),
  voice_id: z.string().optional(),
  /** The rolled life that the sheet describes. */
  life: z.string().optional(),
});
export type CharacterSheet = z.infer<typeof CharacterSheetSchema>;

/** Returns the sheet of a person whom no model has described yet. */
export const sheetOf = ({ voice, ...person }: Rolled): CharacterSheet => ({
  ...person,
  voice_id: voice.id,
});

/** Returns the JSON in a model's reply, without code fences and remarks. */
export function stripFences(reply: string): string {
  const [, fenced] = /```\w*\s*\n([\s\S]*?)\n?\s*```/.exec(reply) ?? [];
  return (fenced ?? reply).trim();
}
