import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { uiLocale, useT } from '../../i18n/lang';
import styles from '../dialogs/dialogs.module.css';

interface CreationLimitModalProps {
  /** When the next companion can be created, if known. */
  resetsAt?: string;
  onClose: () => void;
}

/** Says that the user can't create any more companions today. */
export default function CreationLimitModal({ resetsAt, onClose }: CreationLimitModalProps) {
  const t = useT();
  const time = new Date(resetsAt ?? '');
  const when = time.toLocaleString(uiLocale(), {
    weekday: 'short',
    hour: 'numeric',
    minute: '2-digit',
  });
  return (
    <ModalShell title={t('Daily limit reached')} scrimClose onClose={onClose}>
      <p className={styles.text}>
        {t('You’ve reached your limit for companion creation today. Come back tomorrow.')}
      </p>
      {!Number.isNaN(time.getTime()) && (
        <p className={styles.text}>{t('Resets {when}', { when })}</p>
      )}
      <ModalFooter>
        <Button onClick={onClose}>{t('Got it')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}
