import { useEffect } from 'react';
import { kez } from '../link/kez';
import { useUiStore } from '../stores/uiStore';
import './console/logs';
import { dialogFor } from './failures';
import { SetupWizard } from './minecraft/wizard/SetupWizard';
import { ReturnTile } from './ReturnTile';

/** Dialogs of games, whichever screen is open. */
export default function GameHost() {
  useEffect(
    () =>
      kez.onStatus((status) => {
        const dialog = dialogFor(status);
        if (dialog) useUiStore.getState().openModal(dialog);
      }),
    [],
  );
  return (
    <>
      <ReturnTile />
      <SetupWizard />
    </>
  );
}
