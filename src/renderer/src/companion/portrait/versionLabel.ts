import { type PortraitVersion, portraitVersionIndex } from '#shared/portraits';
import { t } from '../../i18n/lang';

/** Returns the name of a picture's version. */
export function versionLabel(
  companionId: string,
  versions: readonly PortraitVersion[],
  version: PortraitVersion,
): string {
  if (version.source === 'original') return t('Original');
  const n = portraitVersionIndex(companionId, version.file) ?? versions.indexOf(version) + 1;
  return t('v{n}', { n });
}
