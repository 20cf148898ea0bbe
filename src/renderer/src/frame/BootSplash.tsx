import { useT } from '../i18n/lang';
import styles from './BootSplash.module.css';

/** Shown until the profile is known. */
export function BootSplash() {
  const t = useT();
  return (
    <div role="status" aria-label={t('Loading Kez')} data-boot-splash="" className={styles.splash}>
      Kez
    </div>
  );
}
