import { useT } from '../i18n/lang';
import styles from './Banner.module.css';
import { Button } from './Button';
import { CloseIcon } from './icons';

interface BannerProps {
  kind: 'warn' | 'error' | 'info';
  message: string;
  onDismiss?: () => void;
}

/** A strip above the screen for what concerns the whole program. */
export function Banner({ kind, message, onDismiss }: BannerProps) {
  const t = useT();
  return (
    <div className={styles.banner} data-kind={kind} role={kind === 'error' ? 'alert' : 'status'}>
      <p>{message}</p>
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
