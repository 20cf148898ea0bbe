import type { ReactNode } from 'react';
import { useT } from '../i18n/lang';
import styles from './Banner.module.css';
import { Button } from './Button';
import { CloseIcon, InfoIcon } from './icons';

interface BannerProps {
  kind: 'warn' | 'error' | 'info';
  message: string;
  /** What the user can do about it. */
  action?: ReactNode;
  onDismiss?: () => void;
}

/** A line below the title strip for what concerns the whole program. */
export function Banner({ kind, message, action, onDismiss }: BannerProps) {
  const t = useT();
  return (
    <div className={styles.banner} data-kind={kind} role="alert">
      <InfoIcon size={14} />
      <p>{message}</p>
      {action}
      {onDismiss && (
        <Button
          kind="quiet"
          size="sm"
          icon={<CloseIcon size={14} />}
          aria-label={t('Dismiss')}
          onClick={onDismiss}
        />
      )}
    </div>
  );
}
