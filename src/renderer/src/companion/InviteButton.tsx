import { useState } from 'react';
import SignInModal from '../account/SignInModal';
import { Button } from '../components/Button';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useUser } from '../stores/authStore';
import { refreshLibrary } from '../stores/libraryStore';
import { useReport } from '../stores/useReport';
import styles from './InviteButton.module.css';
import { useProfile } from './profile';

/** Adds another user's companion to the user's own. */
export function InviteButton() {
  const t = useT();
  const { companion, kind, trackButton } = useProfile();
  const user = useUser();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const report = useReport(setError);
  const [signingIn, setSigningIn] = useState(false);

  async function invite(): Promise<void> {
    trackButton('invite');
    if (kind === 'world' && !user) return setSigningIn(true);
    setError(null);
    setBusy(true);
    try {
      const join = kind === 'builtin' ? kez.charsRestoreDefault : kez.charsAddToLibrary;
      await join(companion.id);
      await refreshLibrary();
    } catch (failure) {
      report(userFacingError(failure, t("Couldn't add this companion. Please try again.")));
    }
    setBusy(false);
  }

  return (
    <>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <Button kind="accent" size="lg" fullWidth busy={busy} onClick={invite}>
        {t('Invite to party')}
      </Button>
      {signingIn && (
        <SignInModal
          framingLabel={t('invite this companion to your party')}
          onClose={() => setSigningIn(false)}
        />
      )}
    </>
  );
}
