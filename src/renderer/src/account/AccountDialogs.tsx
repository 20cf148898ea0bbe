import { lazy, Suspense, useEffect, useState } from 'react';
import { kez } from '../link/kez';
import { useRetry } from '../link/network';
import { inProfile } from '../link/profileStore';
import { refreshTosStatus, setPasswordRecovery, useAuthStore, useUser } from '../stores/authStore';
import { useUiStore } from '../stores/uiStore';
import { useCalm, useCalmMoment } from '../tour/calm';
import { useIsTouring } from '../tour/tutorialStore';
import { endImportOffer, offerLocalImportOnce, useImportOffer } from './localImport';
import { openProfile } from './openProfile';
import { useHasArrived } from './useHasArrived';

const AcceptToSModal = lazy(() => import('./AcceptToSModal'));
const ImportLocalProfileModal = lazy(() => import('./ImportLocalProfileModal'));
const MigrateLocalCharsModal = lazy(() => import('./MigrateLocalCharsModal'));
const OfflineRetryModal = lazy(() => import('./OfflineRetryModal'));
const SetNewPasswordModal = lazy(() => import('./SetNewPasswordModal'));

const BOOT_OFFER_FIRST_MS = 2500;
const CHECKED_AGAIN_MS = 10_000;

/** What an account asks of its user by itself, whatever screen they are on. */
export default function AccountDialogs() {
  const hasArrived = useHasArrived();
  const user = useUser();
  // There the same is asked on the way in.
  const isSigningIn = useUiStore(({ view }) => view.kind === 'onboard');
  if (!user || !hasArrived || isSigningIn) return null;
  return (
    <Suspense>
      <Due key={user.id} />
    </Suspense>
  );
}

function Due() {
  const { tosAccepted, tosCheckFailed, passwordRecovery } = useAuthStore();
  const { offer } = useImportOffer();
  const [isOffline, setOffline] = useState(false);
  const [isMigrating, setMigrating] = useState(false);
  const [hasLooked, setLooked] = useState(false);

  // Who has read the notice needn't see it again until the next check fails.
  useEffect(() => setOffline(tosCheckFailed), [tosCheckFailed]);

  useRetry(tosCheckFailed, refreshTosStatus, CHECKED_AGAIN_MS);

  useEffect(() => {
    if (tosAccepted) void isMigrationDue().then(setMigrating);
  }, [tosAccepted]);

  useCalmMoment(tosAccepted === true && !hasLooked, useCalm(['home']), BOOT_OFFER_FIRST_MS, () => {
    setLooked(true);
    void offerLocalImportOnce();
  });

  // The guide stands above every dialog, and nobody could answer one there.
  const isTouring = useIsTouring();
  // New terms come before anything that the account offers.
  const hasTime = tosAccepted === true || tosCheckFailed;
  if (isTouring) return null;
  return (
    <>
      {offer && hasTime && <ImportLocalProfileModal {...offer} onDone={finishImport} />}
      {isMigrating && !offer && <MigrateLocalCharsModal onClose={() => setMigrating(false)} />}
      {isOffline && <OfflineRetryModal onDismiss={() => setOffline(false)} />}
      {tosAccepted === false && <AcceptToSModal />}
      {passwordRecovery && <SetNewPasswordModal onClose={() => setPasswordRecovery(false)} />}
    </>
  );
}

/** What was brought over may be all that the account still needed. */
function finishImport(): void {
  endImportOffer();
  void openProfile();
}

/** Whether companions are on this computer alone, and their user hasn't been asked about it. */
async function isMigrationDue(): Promise<boolean> {
  try {
    const { shown } = await inProfile(kez.migrationShown('get'));
    const { characters } = await inProfile(kez.migrationListLocal());
    return !shown && characters.some(({ isDeletedElsewhere }) => !isDeletedElsewhere);
  } catch {
    return false;
  }
}
