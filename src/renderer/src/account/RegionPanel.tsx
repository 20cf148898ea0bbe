import type { ReactNode } from 'react';
import { Button } from '../components/Button';
import { useT } from '../i18n/lang';
import styles from './SignInForm.module.css';

interface RegionPanelProps {
  onLocal?: () => void;
  children: ReactNode;
}

/** Says that there are no accounts where the user is, and what they can do all the same. */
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
