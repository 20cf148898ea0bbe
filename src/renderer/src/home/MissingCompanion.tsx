import { Button } from '../components/Button';
import { Empty } from '../components/Empty';
import { useT } from '../i18n/lang';
import { loadCharacters } from '../stores/dataStore';
import styles from './MissingCompanion.module.css';

/** Shown in place of a companion whose file can't be read. */
export function MissingCompanion({ file }: { file: string }) {
  const t = useT();
  const retryButton = (
    <Button kind="secondary" onClick={loadCharacters}>
      {t('Try again')}
    </Button>
  );
  return (
    <li className={styles.place}>
      <Empty failed action={retryButton}>
        {t("A companion is missing because its file can't be read. Your chat is safe.")}
        <small className={styles.file}>{file}</small>
      </Empty>
    </li>
  );
}
