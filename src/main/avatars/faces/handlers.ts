import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { getCharacter } from '../../companions/characters';
import { handle } from '../../ipc/handle';
import { facepackInfo } from './developerPacks';
import { facepackIdForCharacter, readPackFile, readPackManifest } from './facepacks';

const FileSchema = z.object({ id: z.string(), path: z.string() });

const { facepack } = IpcChannel;
handle(facepack.info, [], facepackInfo);
handle(facepack.manifest, [z.string()], (id) => readPackManifest(id));
handle(facepack.file, [FileSchema], ({ id, path }) => readPackFile(id, path));
handle(facepack.forCharacter, [IdSchema], async (id) => {
  const character = await getCharacter(id);
  return character && facepackIdForCharacter(id, character.name);
});
