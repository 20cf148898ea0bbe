import type { AnimaCutout, AnimaShownKind } from '#shared/faces/anima';
import { kez } from '../../link/kez';
import type { FacepackSource } from '../face/FacepackView';

/** What a companion can be shown as. */
export interface Figure {
  kind: AnimaShownKind;
  /** The face pack that the program keeps for her. */
  packId?: string;
  cut?: AnimaCutout;
}

/** Whether she may appear as the model that the user brought. */
export type AvatarUse = 'auto' | 'imported' | 'kez';

export interface Looks {
  characterId: string;
  use: AvatarUse;
  /** Null for none at all; without a value the program is asked for hers. */
  facepack: FacepackSource | null | undefined;
  portraitUrl: string | null;
}

/** The best that there is of her, apart from what could not be drawn. */
export async function resolveKind(
  { characterId, use, facepack, portraitUrl }: Looks,
  failed: ReadonlySet<AnimaShownKind>,
): Promise<Figure> {
  if (use !== 'kez' && !failed.has('live2d') && !failed.has('rig')) {
    const manifest = await ask(() => kez.avatarGet(characterId));
    if (manifest) return { kind: manifest.kind === 'rig' ? 'rig' : 'live2d' };
  }
  if (!failed.has('facepack')) {
    if (facepack) return { kind: 'facepack' };
    const packId =
      facepack === undefined ? await ask(() => kez.facepackForCharacter(characterId)) : null;
    if (packId) return { kind: 'facepack', packId };
  }
  if (!failed.has('cutout')) {
    const cut = await ask(() => kez.kezlinkAnimaCutout(characterId));
    if (typeof cut?.sha256 === 'string' && cut.png?.byteLength > 0) return { kind: 'cutout', cut };
  }
  return { kind: portraitUrl && !failed.has('portrait') ? 'portrait' : 'placeholder' };
}

/** What can't be asked for isn't there. */
async function ask<T>(question: () => Promise<T>): Promise<T | null> {
  try {
    return await question();
  } catch {
    return null;
  }
}

export const isSameFigure = (a: Figure | undefined, b: Figure | undefined): boolean =>
  a?.kind === b?.kind && a?.packId === b?.packId && a?.cut?.sha256 === b?.cut?.sha256;

/** Whether a figure has no eyes or mouth that move. */
export const faceless = (kind: AnimaShownKind): boolean =>
  kind === 'cutout' || kind === 'portrait' || kind === 'placeholder';
