import { useEffect, useState } from 'react';
import { Banner } from '../components/Banner';
import { useT } from '../i18n/lang';
import { sentences } from '../i18n/sentences';
import { kez } from '../link/kez';
import { useUser } from '../stores/authStore';
import { usePreference, usePreferences } from '../stores/preferences';
import {
  dismissModelNotice,
  dismissPartyFull,
  partyFullLines,
  useImportOffer,
} from './localImport';

/** Banners about the user's account, on every screen. */
export default function AccountBanners() {
  const t = useT();
  const user = useUser();
  const { offer, fullParty, leavesOwnModel } = useImportOffer();
  const usesKezCloud = usePreferences(({ ai_backend_kind: kind }) => kind === 'cloud-proxy');
  const [isToldOfKeyring, setToldOfKeyring] = usePreference('linuxBasicTextWarnDismissed');
  const hasKeyring = useKeyring();
  if (!user) return null;
  return (
    <>
      {!user.emailVerified && (
        <Banner
          kind="warn"
          message={sentences(
            t('Verify your email address to publish companions.'),
            t('Enter the code from Kez under Settings, Account.'),
          )}
        />
      )}
      {!hasKeyring && !isToldOfKeyring && (
        <Banner
          kind="warn"
          message={t(
            'Your system has no keyring, so Kez is storing your sign-in less securely. Install gnome-keyring or kwallet for full protection.',
          )}
          onDismiss={() => setToldOfKeyring(true)}
        />
      )}
      {leavesOwnModel && !offer && usesKezCloud && (
        <Banner
          kind="info"
          message={t(
            'This account uses Kez Cloud. Your chats will be sent there instead of to the model you chose. You can change this in Playtime.',
          )}
          onDismiss={dismissModelNotice}
        />
      )}
      {fullParty && (
        <Banner
          kind="info"
          message={partyFullLines(fullParty).stayed}
          onDismiss={dismissPartyFull}
        />
      )}
    </>
  );
}

/** Tells whether the system stores sign-ins safely. Assumes so until known. */
function useKeyring(): boolean {
  const [hasKeyring, setKeyring] = useState(true);
  useEffect(() => {
    kez.getStartupWarnings().then(
      ({ sessionFallbackPlaintext }) => setKeyring(!sessionFallbackPlaintext),
      () => {},
    );
  }, []);
  return hasKeyring;
}
