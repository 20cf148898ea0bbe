import type { ReactNode } from 'react';
import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import styles from './SignInForm.module.css';

interface RegionPanelProps {
  onLocal?: () => void;
  children: ReactNode;
}

/** Says that accounts aren't available in the user's region, and what works without one. */
export function RegionPanel({ onLocal, children }: RegionPanelProps) {
  const t = useT();
  return (
    <div className={styles.form}>
      <p>
        {t('Our servers do not currently support your region. Please continue with local mode.')}
      </p>
      {onLocal && (
        <Button kind="accent" size="lg" fullWidth onClick={onLocal}>
          {t('Use my own API key')}
        </Button>
      )}
      {children}
    </div>
  );
}
