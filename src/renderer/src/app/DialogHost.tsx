import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { ScreenBoundary } from '../errors/ScreenBoundary';
import { useT } from '../i18n/lang';
import { useUiStore } from '../stores/uiStore';
import { DIALOGS } from './dialogs';
import { TableEntry, usePresent } from './tables';

/** The open dialog. It appears once its code is loaded. */
export function DialogHost() {
  const t = useT();
  const modal = usePresent(
    DIALOGS,
    useUiStore((state) => state.modal),
  );
  if (!modal) return null;
  const closeModal = () => {
    const ui = useUiStore.getState();
    // Another dialog may have opened since. Don't close that one.
    if (ui.modal === modal) ui.closeModal();
  };
  return (
    <ScreenBoundary
      // Reset the dialog when it changes to another companion.
      key={'characterId' in modal ? modal.characterId : undefined}
      around={(failure) => (
        <ModalShell aria-label={t('Error')} onClose={closeModal}>
          {failure}
          <ModalFooter>
            <Button kind="secondary" onClick={closeModal}>
              {t('Close')}
            </Button>
          </ModalFooter>
        </ModalShell>
      )}
    >
      <TableEntry table={DIALOGS} place={modal} common={{ onClose: closeModal }} />
    </ScreenBoundary>
  );
}
