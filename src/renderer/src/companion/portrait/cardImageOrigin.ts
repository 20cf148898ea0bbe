import { isBuiltIn } from '#shared/builtIns';
import type { Character } from '#shared/character';
import {
  type PortraitVersion,
  portraitActiveOf,
  portraitVersionIndex,
  portraitVersionsOf,
} from '#shared/portraits';
import { t } from '../../i18n/lang';

/** Where a companion's picture is from; it decides whether another one may be drawn. */
export function cardImageOrigin(companion: Character): 'none' | 'generated' | 'uploaded' {
  if (!companion.portrait_image) return 'none';
  if (isBuiltIn(companion) || companion.kind === 'unique') return 'generated';
  return activeVersion(companion)?.source === 'regen' ? 'generated' : 'uploaded';
}

export const activeVersion = (companion: Character): PortraitVersion | undefined =>
  portraitVersionsOf(companion).find(({ file }) => file === portraitActiveOf(companion));

/** What a version is called among the others. */
export function versionLabel(
  companionId: string,
  versions: readonly PortraitVersion[],
  version: PortraitVersion,
): string {
  if (version.source === 'original') return t('Original');
  const n = portraitVersionIndex(companionId, version.file) ?? versions.indexOf(version) + 1;
  return t('v{n}', { n });
}
