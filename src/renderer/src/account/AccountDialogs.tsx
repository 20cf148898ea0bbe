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
const FIRST_RETRY_MS = 10_000;

/** Dialogs about the user's account, on every screen. */
export default function AccountDialogs() {
  const hasArrived = useHasArrived();
  const user = useUser();
  // That screen asks the same questions itself.
  const isSigningIn = useUiStore(({ view }) => view.kind === 'onboard');
  if (!user || !hasArrived || isSigningIn) return null;
  return (
    <Suspense>
      <DueDialog key={user.id} />
    </Suspense>
  );
}

function DueDialog() {
  const { tosAccepted, tosCheckFailed, passwordRecovery } = useAuthStore();
  const { offer } = useImportOffer();
  const [isOffline, setOffline] = useState(false);
  const [isMigrating, setMigrating] = useState(false);
  const [isOfferChecked, setOfferChecked] = useState(false);

  // A dismissed notice only returns when a later check fails.
  useEffect(() => setOffline(tosCheckFailed), [tosCheckFailed]);

  useRetry(tosCheckFailed, refreshTosStatus, FIRST_RETRY_MS);

  useEffect(() => {
    if (tosAccepted) void isMigrationDue().then(setMigrating);
  }, [tosAccepted]);

  useCalmMoment(
    tosAccepted === true && !isOfferChecked,
    useCalm(['home']),
    BOOT_OFFER_FIRST_MS,
    () => {
      setOfferChecked(true);
      void offerLocalImportOnce();
    },
  );

  // The guide is above all dialogs, so the user couldn't answer one.
  const isTouring = useIsTouring();
  // Show new terms before any offers.
  const canOffer = tosAccepted === true || tosCheckFailed;
  if (isTouring) return null;
  return (
    <>
      {offer && canOffer && <ImportLocalProfileModal {...offer} onDone={finishImport} />}
      {isMigrating && !offer && <MigrateLocalCharsModal onClose={() => setMigrating(false)} />}
      {isOffline && <OfflineRetryModal onDismiss={() => setOffline(false)} />}
      {tosAccepted === false && <AcceptToSModal />}
      {passwordRecovery && <SetNewPasswordModal onClose={() => setPasswordRecovery(false)} />}
    </>
  );
}

/** Imported data may complete the account, so open the profile again. */
function finishImport(): void {
  endImportOffer();
  void openProfile();
}

/** Tells whether to ask about uploading companions that are only on this computer. */
async function isMigrationDue(): Promise<boolean> {
  try {
    const { shown } = await inProfile(kez.migrationShown('get'));
    const { characters } = await inProfile(kez.migrationListLocal());
    return !shown && characters.some(({ isDeletedElsewhere }) => !isDeletedElsewhere);
  } catch {
    return false;
  }
}
