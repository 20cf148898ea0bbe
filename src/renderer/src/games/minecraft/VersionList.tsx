import { mcVersionSpans } from '#shared/minecraft/versions';
import { useT } from '../../i18n/lang';
import { commaList } from '../../i18n/sentences';
import styles from './Launch.module.css';

/** The versions of Minecraft that companions can join. */
export function VersionList() {
  const t = useT();
  return (
    <ul className={styles.versions} aria-label={t('Versions Kez can join')}>
      {mcVersionSpans((from, to) => t('{from} to {to}', { from, to }), commaList).map((span) => (
        <li key={span}>{span}</li>
      ))}
    </ul>
  );
}
