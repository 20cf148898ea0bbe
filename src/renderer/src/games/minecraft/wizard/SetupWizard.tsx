/*
 * Puts the wizard's current page in a dialog while a step is set. On the `skin-setup` view it
 * renders nothing, so the same page doesn't appear twice.
 */
import { ModalShell } from '../../../components/ModalShell';
import { useT } from '../../../i18n/lang';
import { useUiStore } from '../../../stores/uiStore';
import { WizardPage } from './pages';
import { closeWizard, useWizard } from './wizardStore';

/** Shows the wizard as a dialog, except on the screen that contains it. */
export function SetupWizard() {
  const t = useT();
  const isOpen = useWizard(({ step }) => step !== null);
  const isOnScreen = useUiStore(({ view }) => view.kind === 'skin-setup');
  // Leaving that view with a step still set brings the dialog up.
  if (!isOpen || isOnScreen) return null;
  return (
    <ModalShell
      width={680}
      tier="stacked"
      aria-label={t('Set up Minecraft skins')}
      onClose={closeWizard}
    >
      <WizardPage />
    </ModalShell>
  );
}
