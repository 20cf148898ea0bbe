import type { ReactNode } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';
import styles from './FeedbackModal.module.css';

interface FeedbackSentProps {
  title: string;
  onClose: () => void;
  /** The text below the title, such as when the feedback will be read. */
  children: ReactNode;
}

/** Thanks the user for feedback. */
export function FeedbackSent({ title, onClose, children }: FeedbackSentProps) {
  const t = useT();
  return (
    <ModalShell width={440} title={title} scrimClose onClose={onClose}>
      <div className={styles.words}>{children}</div>
      <ModalFooter>
        <Button kind="accent" onClick={onClose}>
          {t('Close')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
