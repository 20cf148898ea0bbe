import { stat } from 'node:fs/promises';
import { getCharacter } from '../../companions/characters';
import { paths } from '../../profile/paths';
import { playingPortrait } from '../library/follow';

/** What a companion looks like now, as far as a face can be made from it. */
export interface FaceSource {
  /** Identifies this look. It is stored with the faces, so its format must not change. */
  ref: string;
  /** The picture from the hosted library that is shown in place of the portrait. */
  avatarId?: string;
}

const FILE_RE = /^[\w-]+(?=\.png$)/i;

/** Returns `null` if the companion doesn't exist or has no portrait. */
export async function faceSourceOf(characterId: string): Promise<FaceSource | null> {
  const character = await getCharacter(characterId);
  if (!character) return null;
  const avatar = await playingPortrait(characterId).catch(() => null);
  if (avatar) return { ref: `avatar:${avatar.id}:${avatar.rev}`, avatarId: avatar.id };
  const portrait = character.portrait_image;
  if (!portrait) return null;
  const [name] = FILE_RE.exec(portrait) ?? [];
  const file = name && (await stat(paths.portraitPath(name)).catch(() => undefined));
  const version = file ? `${file.size}-${Math.round(file.mtimeMs)}` : '';
  return { ref: `${portrait}|${character.cloud_updated_at ?? ''}|${version}` };
}
