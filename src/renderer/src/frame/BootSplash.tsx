import { useT } from '../i18n/lang';
import styles from './BootSplash.module.css';

/** Stands in for the window while it isn't known yet whose it is. */
export function BootSplash() {
  const t = useT();
  return (
    <div role="status" aria-label={t('Loading Kez')} data-boot-splash="" className={styles.splash}>
      Kez
    </div>
  );
}
