import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { ScreenBoundary } from '../errors/ScreenBoundary';
import { useT } from '../i18n/lang';
import { useUiStore } from '../stores/uiStore';
import { DIALOGS } from './dialogs';
import { Drawn, usePresent } from './tables';

/** The dialog that is open, if any. It appears once its code has loaded. */
export function DialogHost() {
  const t = useT();
  const modal = usePresent(
    DIALOGS,
    useUiStore((state) => state.modal),
  );
  if (!modal) return null;
  const closeModal = () => {
    const ui = useUiStore.getState();
    // A dialog that ends late leaves the next one open.
    if (ui.modal === modal) ui.closeModal();
  };
  return (
    <ScreenBoundary
      // Another companion's, such as of who moves in, begins anew.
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
      <Drawn from={DIALOGS} asked={modal} given={{ onClose: closeModal }} />
    </ScreenBoundary>
  );
}
