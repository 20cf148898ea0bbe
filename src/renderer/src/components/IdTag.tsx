import { useT } from '../i18n/lang';
import styles from './IdTag.module.css';

/** The short public id by which others find a companion. */
export function IdTag({ id }: { id: string }) {
  const t = useT();
  return (
    <small className={styles.tag} data-tip={t('Public ID · #{id}', { id })}>
      #{id}
    </small>
  );
}
