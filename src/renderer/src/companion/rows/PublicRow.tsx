import { useEffect, useState } from 'react';
import type { Visibility } from '#shared/account';
import SignInModal from '../../account/SignInModal';
import { TextButton } from '../../components/TextButton';
import { Toggle } from '../../components/Toggle';
import { useT } from '../../i18n/lang';
import { setPendingShareIntent, useAuthStore, useUser } from '../../stores/authStore';
import { retrySync, useSyncStore } from '../../stores/syncStore';
import { SharingDialog } from '../dialogs/SharingDialog';
import { useGoingPublic } from '../goingPublic';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';
import { whatOthersSee } from '../whatOthersSee';

/** Whether other users can find the companion. */
export function PublicRow() {
  const t = useT();
  const { companion, kind, trackAction, showTab } = useProfile();
  const { id, name } = companion;
  const wish = useSyncStore(({ becoming }) => becoming[id]);
  const isStuck = useSyncStore(({ pendingByUuid }) => pendingByUuid[id] === 'failed');
  // Show the user's choice even before the cloud has confirmed it.
  const isOn = wish ? wish === 'public' : companion.shared;
  const user = useUser();
  const [open, setOpen] = useState<Visibility | 'sign-in' | null>(null);

  const described = Boolean(companion.description?.trim());
  const waiting = useGoingPublic((state) => state.waiting === id);
  useEffect(() => {
    if (!waiting || !described) return;
    useGoingPublic.setState({ waiting: null });
    setOpen('public');
  }, [waiting, described]);
  useEffect(() => () => useGoingPublic.setState({ waiting: null }), []);

  function toggle(): void {
    trackAction('toggle_public');
    if (!user) {
      setPendingShareIntent({ characterId: id, createdAt: Date.now() });
      setOpen('sign-in');
    } else if (!isOn && !described && kind === 'custom') {
      useGoingPublic.setState({ waiting: id });
      showTab('personality');
    } else {
      setOpen(isOn ? 'private' : 'public');
    }
  }

  const until = {
    public: t('Others can find {name} as soon as Kez can be reached.', { name }),
    private: t('Others can still find {name} until Kez can be reached.', { name }),
  };
  return (
    <>
      <ProfileRow
        row="public"
        label={t('Public')}
        tip={t('Others can invite {name}. Memory stays private.', { name })}
        value={isOn ? t('On') : t('Off')}
        hint={wish && !isStuck && until[wish]}
        error={
          wish &&
          isStuck && (
            <>
              {t("Couldn't update sharing")}{' '}
              <TextButton onClick={() => void retrySync(id)}>{t('Try again')}</TextButton>
            </>
          )
        }
      >
        <Toggle
          aria-label={
            isOn
              ? t('Companion is public. Turn off to make private.')
              : t('Companion is private. Turn on to make public.')
          }
          on={isOn}
          disabled={isOn && !user}
          onChange={toggle}
        />
      </ProfileRow>
      {(open === 'public' || open === 'private') && (
        <SharingDialog
          companion={companion}
          publish={open === 'public'}
          onClose={() => setOpen(null)}
        />
      )}
      {open === 'sign-in' && (
        <SignInModal
          framingLabel={t('share this companion')}
          consequence={whatOthersSee()}
          onClose={() => {
            setOpen(null);
            // After signing in, keep the intent: it is carried out once the terms are accepted.
            if (useAuthStore.getState().state.kind !== 'signed_in') setPendingShareIntent(null);
          }}
        />
      )}
    </>
  );
}
