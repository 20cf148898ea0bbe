import type { CSSProperties } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';
import { discardAndClose, saveAndClose, useEditorStore } from './editorStore';
import styles from './LeaveDialog.module.css';

const stay = () => useEditorStore.setState({ asksToLeave: false });

export function LeaveDialog({ tone }: { tone: CSSProperties }) {
  const t = useT();
  const saving = useEditorStore((editor) => editor.saving);
  return (
    <ModalShell
      title={t('Leave without saving?')}
      width={340}
      tone={tone}
      scrimClose
      onClose={stay}
    >
      {saving === 'failed' && (
        <p className={styles.failure} role="alert">
          {t('Could not save the room.')}
        </p>
      )}
      <ModalFooter>
        <Button kind="quiet" onClick={discardAndClose}>
          {t('Discard')}
        </Button>
        <Button busy={saving === 'saving'} onClick={() => void saveAndClose()}>
          {t('Save')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
