import type { CSSProperties } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { useT } from '../i18n/lang';
import { discardAndClose, saveAndClose, useEditorStore } from './editorStore';

const stay = () => useEditorStore.setState({ asksToLeave: false });

export function LeaveDialog({ tone }: { tone: CSSProperties }) {
  const t = useT();
  const isSaving = useEditorStore(({ saving }) => saving === 'saving');
  return (
    <ModalShell
      title={t('Leave without saving?')}
      width={340}
      tone={tone}
      scrimClose
      onClose={stay}
    >
      <ModalFooter>
        <Button kind="quiet" onClick={discardAndClose}>
          {t('Discard')}
        </Button>
        <Button busy={isSaving} onClick={() => void saveAndClose()}>
          {t('Save')}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
