import { randomUUID } from 'node:crypto';
import { type Character, CharacterSchema } from '#shared/character';

/** Returns a companion. Tests pass only the fields that matter to them. */
export const testCompanion = (fields: Partial<Character> = {}): Character =>
  CharacterSchema.parse({
    id: randomUUID(),
    name: 'Mira',
    persona: { source: 'Likes tea.' },
    created: '2025-01-01T00:00:00.000Z',
    ...fields,
  });
