import './console/logs';
import { SetupWizard } from './minecraft/wizard/SetupWizard';
import { ReturnTile } from './ReturnTile';

/** Dialogs of games, whichever screen is open. */
export default function GameHost() {
  return (
    <>
      <ReturnTile />
      <SetupWizard />
    </>
  );
}
