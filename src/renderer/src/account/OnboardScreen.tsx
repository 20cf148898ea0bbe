import { useEffect, useEffectEvent } from 'react';
import { kez } from '../link/kez';
import { refreshTosStatus, useAuthStore } from '../stores/authStore';
import { useUiStore } from '../stores/uiStore';
import { AuthPanel } from './AuthPanel';
import { offerLocalImport } from './localImport';
import { Sheet } from './Sheet';
import { useHasArrived } from './useHasArrived';

/** Where somebody signs in who has used the program before. */
export default function OnboardScreen() {
  const { navigate } = useUiStore.getState();
  const { tosAccepted, tosCheckFailed } = useAuthStore();
  const hasArrived = useHasArrived();

  const leave = useEffectEvent(() => {
    navigate({ kind: 'home' });
    void offerLocalImport('onboarding', true);
  });
  // Without an answer nothing holds the user up: they are asked again at home.
  const isDone = hasArrived && (tosAccepted === true || tosCheckFailed);
  useEffect(() => {
    if (isDone) leave();
  }, [isDone]);

  const agree = async () => {
    await kez.tosAccept().catch(() => {});
    await refreshTosStatus();
    // What could not be recorded is asked again at home.
    if (useAuthStore.getState().tosAccepted === false) navigate({ kind: 'home' });
  };
  return (
    <Sheet>
      <AuthPanel
        mode="returning"
        needsTos={hasArrived && tosAccepted === false}
        onAgreeTos={agree}
        onStartFresh={() => navigate({ kind: 'auth-choice' })}
        onLocal={() => navigate({ kind: 'home' })}
      />
    </Sheet>
  );
}
