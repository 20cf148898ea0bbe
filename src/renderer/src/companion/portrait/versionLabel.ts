import { type PortraitVersion, portraitVersionIndex } from '#shared/portraits';
import { t } from '../../i18n/lang';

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
