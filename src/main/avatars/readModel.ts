import { readLive2d } from './live2d';
import { type Model, ModelParts } from './modelParts';
import { readRig } from './rig';
import { type ModelFiles, unpackModel } from './unpackModel';

/** Finds the Live2D model or the layered rig among the files. Throws if it has a fault. */
export function readModel(files: ModelFiles, options: { checkImages: boolean }): Model {
  const parts = new ModelParts(files, options);
  const model = readLive2d(parts) ?? readRig(parts);
  if (model) return model;
  throw new Error('no .model3.json with a Moc reference (and no rig.json) found in the zip');
}

/** The archive itself is broken, so another try would fail too. */
export class BadArchiveError extends Error {}

/** Unpacks and checks an untrusted archive. */
export async function readArchive(zip: Uint8Array): Promise<Model> {
  try {
    return readModel(await unpackModel(zip), { checkImages: true });
  } catch (cause) {
    throw new BadArchiveError((cause as Error).message, { cause });
  }
}
