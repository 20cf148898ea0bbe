import { Banner } from '../components/Banner';
import { useT } from '../i18n/lang';
import { useUser } from '../stores/authStore';
import { dismissPartyFull, PARTY_FULL_LINE, useImportOffer } from './localImport';

/** What the user should know about their account, whatever they are doing. */
export default function AccountBanners() {
  const t = useT();
  const user = useUser();
  const { isPartyFull } = useImportOffer();
  if (!user) return null;
  return (
    <>
      {!user.emailVerified && (
        <Banner
          kind="warn"
          message={`${t('Verify your email address to publish companions.')} ${t('Enter the code from Kez under Settings, Account.')}`}
        />
      )}
      {isPartyFull && (
        <Banner kind="info" message={t(PARTY_FULL_LINE)} onDismiss={dismissPartyFull} />
      )}
    </>
  );
}
