import { DEFAULT_CHARACTER_UUIDS } from '#shared/builtIns';

/** The large portrait, other eyes to lay over it, or a closer look for small places. */
type Kind = '' | '-shut' | '-down' | '-small';

/** The picture that a built-in companion came with, by an id or what begins with one. */
export function builtInPicture(seed: string, kind: Kind = ''): string | undefined {
  const [name] =
    Object.entries(DEFAULT_CHARACTER_UUIDS).find(([, id]) => seed.startsWith(id)) ?? [];
  return name && `./img/companions/${name}${kind}.png`;
}
