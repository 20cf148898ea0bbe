import type { ReactNode } from 'react';
import { useT } from '../i18n/lang';
import styles from './Banner.module.css';
import { Button } from './Button';
import { CloseIcon, InfoIcon } from './icons';

interface BannerProps {
  kind: 'warn' | 'error' | 'info';
  message: string;
  /** Buttons after the message. */
  action?: ReactNode;
  /** Called for a click on the message. */
  onOpen?: () => void;
  onDismiss?: () => void;
}

/** A message below the title strip that concerns the whole program. */
export function Banner({ kind, message, action, onOpen, onDismiss }: BannerProps) {
  const t = useT();
  return (
    <div className={styles.banner} data-kind={kind} role={kind === 'info' ? 'status' : 'alert'}>
      <InfoIcon size={14} />
      {onOpen ? (
        <button type="button" className={styles.way} onClick={onOpen}>
          {message}
        </button>
      ) : (
        <p>{message}</p>
      )}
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
