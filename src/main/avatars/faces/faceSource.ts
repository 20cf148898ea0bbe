import { stat } from 'node:fs/promises';
import { getCharacter } from '../../companions/characters';
import { paths } from '../../profile/paths';
import { playingPortrait } from '../library/follow';

/** What a companion looks like now, as far as a face can be made of it. */
export interface FaceSource {
  /** Another one for each other look; stored with the faces, so its form has to stay. */
  ref: string;
  /** The picture from the hosted library that plays for her, in place of her portrait. */
  avatarId?: string;
}

const FILE_RE = /^[\w-]+(?=\.png$)/i;

/** Null for nobody, and for somebody without a portrait. */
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
