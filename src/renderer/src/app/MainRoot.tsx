import { followProfile, openProfile } from '../account/openProfile';
import { answerOverdue } from '../chat/chatStore';
import { noticeAbsence } from '../components/away';
import { pressByKeys } from '../components/keys';
import { ignoreStrayClicks } from '../components/strayClicks';
import { lastMode } from '../components/theme';
import { showTips } from '../components/tips';
import { StartupPopup } from '../frame/StartupPopup';
import '../link/beforeClose';
import { kez } from '../link/kez';
import { onNetwork } from '../link/network';
import { usePreferences } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';
import { App } from './App';
import { keepFocus } from './keepFocus';
// Collects the games' logs from the start, since the console itself loads later.
import '../games/console/logs';

usePreferences.setState({ theme_mode: lastMode() });
followProfile();
noticeAbsence();
showTips();
pressByKeys();
keepFocus();
ignoreStrayClicks();
void openProfile();
// Sent after a double click on the companion on the desktop, and by the brush beside her.
kez.onKezlinkOpenChat((characterId) =>
  useUiStore.getState().navigate({ kind: 'chat', characterId }),
);
kez.onKezlinkOpenRoomEditor((room) =>
  useUiStore.getState().navigate({ kind: 'room-editor', ...room }),
);
// This may be pushed before the account's state is loaded: the first screen doesn't need that.
kez.onPasswordRecovery(async () => {
  const { setPasswordRecovery } = await import('../stores/authStore');
  setPasswordRecovery(true);
});
// A game may fail before the window is idle, and so before `GameHost` is loaded.
kez.onStatus(async (status) => {
  if (status.kind !== 'error') return;
  const { dialogFor } = await import('../games/failures');
  const dialog = dialogFor(status);
  if (dialog) useUiStore.getState().openModal(dialog);
});
onNetwork(answerOverdue);

/** The content of the main window. */
export const Root = () => (
  <>
    <App />
    <StartupPopup />
  </>
);
