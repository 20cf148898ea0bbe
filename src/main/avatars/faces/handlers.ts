/*
 * Connects the channels for face packs to the functions that answer them, each with the schemas of
 * its arguments.
 */
import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { facepackInfo } from './developerPacks';
import { facepackFor, readPackFile, readPackManifest } from './facepacks';
import { openFacepackPreview } from './preview';

/**
 * Any two strings pass here. `packFilePath` decides later whether the path is acceptable and
 * answers `null` if not.
 */
const FileSchema = z.object({ id: z.string(), path: z.string() });

const { facepack } = IpcChannel;
handle(facepack.info, [], facepackInfo);
handle(facepack.manifest, [z.string()], (id) => readPackManifest(id));
handle(facepack.file, [FileSchema], ({ id, path }) => readPackFile(id, path));
handle(facepack.forCharacter, [IdSchema], (id) => facepackFor(id));
handle(facepack.openPreview, [], openFacepackPreview);
