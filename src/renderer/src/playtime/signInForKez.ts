import { errorMessageOf } from '#shared/ipc/rejection';
import { kez } from '../link/kez';
import { useAuthStore } from '../stores/authStore';
import { useDataStore } from '../stores/dataStore';
import { usePreferences, useSaveFailure } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';
import { playtimeTabForSetup } from './modelAccess';

/**
 * Opens the sign-in for the hosted service. After signing in, the companions use it at once, even
 * if the account used another source before.
 */
export function signInForKez(): void {
  const from = playtimeTabForSetup(usePreferences.getState());
  useUiStore.getState().openModal({ kind: 'sign-in' });
  const stopAsking = useUiStore.subscribe(({ modal }) => {
    if (!modal && !userId()) stop();
  });
  const stopWaiting = useDataStore.subscribe(({ scope }) => {
    if (scope !== userId()) return;
    stop();
    const trackResult = (result: 'ok' | 'failed') =>
      kez.track('playtime_backend_switch', { from, to: 'kez', result });
    kez.proxyConfigure('cloud-proxy').then(
      () => trackResult('ok'),
      (error) => {
        trackResult('failed');
        useSaveFailure.setState(errorMessageOf(error));
      },
    );
  });
  function stop() {
    stopAsking();
    stopWaiting();
  }
}

function userId(): string | undefined {
  const { state } = useAuthStore.getState();
  return state.kind === 'signed_in' ? state.user.id.toLowerCase() : undefined;
}
