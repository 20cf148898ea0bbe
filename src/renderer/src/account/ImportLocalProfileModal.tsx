import { useState } from 'react';
import { Button } from '../components/Button';
import { ModalFooter, ModalShell } from '../components/ModalShell';
import { StatusLine } from '../components/StatusLine';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { consumeShareIntent, setPendingShareIntent } from '../stores/authStore';
import {
  type ImportOffer,
  PARTY_FULL_LINE,
  trackImportResult,
  trackPartyFull,
} from './localImport';
import styles from './SignInModal.module.css';

interface ImportLocalProfileModalProps extends ImportOffer {
  onDone: () => void;
}

/** Offers to import companions that were created without the account. */
export default function ImportLocalProfileModal({
  peek,
  existingAccount,
  entry,
  onDone,
}: ImportLocalProfileModalProps) {
  const t = useT();
  const [status, setStatus] = useState<'idle' | 'importing' | 'full' | 'error'>('idle');
  const count = peek.migratableCharacterIds.filter(
    (id) => !peek.untouchedSeedIds.includes(id),
  ).length;

  async function bringOver(): Promise<void> {
    setStatus('importing');
    const result = await kez.profileImportFromLocal().catch((error: Error) => {
      console.error('[kez] local import failed:', error.message);
      return null;
    });
    if (result?.skipped === 'party_full') {
      setPendingShareIntent(null);
      trackImportResult(entry, 'party_full');
      trackPartyFull(entry, peek.party);
      setStatus('full');
    } else if (!result || result.failed.length > 0) {
      trackImportResult(entry, 'failed', result);
      setStatus('error');
    } else {
      trackImportResult(entry, 'imported', result);
      finish();
    }
  }

  function finish(): void {
    void consumeShareIntent();
    onDone();
  }

  function decline(): void {
    setPendingShareIntent(null);
    trackImportResult(entry, 'declined');
    onDone();
  }

  return (
    <ModalShell width={420} title={t('Bring your companion to this account?')}>
      <p className={styles.text}>
        {existingAccount
          ? t(
              '{count, plural, =0 {You have companion memories on this computer from before you signed in. Add them to this account?} one {You have 1 companion on this computer from before you signed in. Add it and its memories to this account?} other {You have # companions on this computer from before you signed in. Add them and their memories to this account?}} If a companion is already in your account, the latest changes stay.',
              { count },
            )
          : t(
              '{count, plural, =0 {Bring your existing setup into this account, or start fresh.} one {You set up 1 companion before signing in. Bring it, along with your memories together, into this account, or start fresh.} other {You set up # companions before signing in. Bring them, along with your memories together, into this account, or start fresh.}}',
              { count },
            )}
      </p>
      {peek.leavesOwnModel && (
        <p className={styles.text}>
          {t(
            'This account uses Kez Cloud. Your chats, including earlier ones, will be sent there instead of to the model you chose. You can change this in Playtime.',
          )}
        </p>
      )}
      {status === 'error' && (
        <p className={styles.error} role="alert">
          {t('Not everything came over. Try again, or later from Settings.')}
        </p>
      )}
      {status === 'full' && (
        <p className={styles.error} role="alert">
          {t(PARTY_FULL_LINE)}
        </p>
      )}
      <ModalFooter>
        {status === 'importing' && <StatusLine state="working">{t('Importing…')}</StatusLine>}
        {status === 'idle' && (
          <Button kind="quiet" onClick={decline}>
            {existingAccount ? t('Not now') : t('Start fresh')}
          </Button>
        )}
        {status === 'error' && (
          <Button kind="quiet" onClick={finish}>
            {t('Continue')}
          </Button>
        )}
        {status === 'full' && (
          <Button kind="accent" onClick={onDone}>
            {t('Continue')}
          </Button>
        )}
        {(status === 'idle' || status === 'error') && (
          <Button kind="accent" onClick={bringOver}>
            {status === 'error' ? t('Try again') : t('Bring it over')}
          </Button>
        )}
      </ModalFooter>
    </ModalShell>
  );
}
