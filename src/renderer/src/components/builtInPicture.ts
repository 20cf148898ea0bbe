import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';

/** The large portrait, its closed or lowered eyes, or a close-up for small places. */
type Kind = '' | '-shut' | '-down' | '-small';

/** Returns the shipped picture of a built-in companion. `seed` is her id, or begins with it. */
export function builtInPicture(seed: string, kind: Kind = ''): string | undefined {
  const [name] =
    Object.entries(DEFAULT_CHARACTER_UUIDS).find(([, id]) => seed.startsWith(id)) ?? [];
  return name && `./img/companions/${name}${kind}.png`;
}
