import { existsSync } from 'node:fs';
import { CharacterSchema } from '#shared/character';
import { paths } from '../profile/paths';

/** Whether companions of an older version have been moved into their profiles. */
export const companionsHaveIds = () => existsSync(paths.migrationManifestPath());

const LEGACY_KEYS = ['persona_prompt', 'description', 'traits', 'voice', 'style'];

/** Whether a character file is from the first versions, which had no persona record. */
export function hasLegacyShape(stored: object): boolean {
  const { persona } = stored as { persona?: unknown };
  return (
    ('persona_prompt' in stored || ('description' in stored && persona === undefined)) &&
    !(typeof persona === 'object' && persona !== null) &&
    !('schema_version' in stored) &&
    Object.keys(stored).every((key) => key in CharacterSchema.shape || LEGACY_KEYS.includes(key))
  );
}

export class LegacyShapeError extends Error {
  constructor(id: string) {
    super(
      `character ${id} has legacy shape (persona_prompt/description); delete characters/${id}.json or re-create via the GUI`,
    );
  }
}
