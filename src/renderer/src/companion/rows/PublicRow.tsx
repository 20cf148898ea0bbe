import { useEffect, useState } from 'react';
import SignInModal from '../../account/SignInModal';
import { Toggle } from '../../components/Toggle';
import { useT } from '../../i18n/lang';
import { setPendingShareIntent, useAuthStore, useUser } from '../../stores/authStore';
import { SharingDialog } from '../dialogs/SharingDialog';
import { useGoingPublic } from '../goingPublic';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

/** Whether other players can meet her. */
export function PublicRow() {
  const t = useT();
  const { companion, kind, act, showTab } = useProfile();
  const { id, name, shared } = companion;
  const user = useUser();
  const [open, setOpen] = useState<'sharing' | 'sign-in' | null>(null);

  const described = Boolean(companion.description?.trim());
  const waiting = useGoingPublic((state) => state.waiting === id);
  useEffect(() => {
    if (!waiting || !described) return;
    useGoingPublic.setState({ waiting: null });
    setOpen('sharing');
  }, [waiting, described]);
  useEffect(() => () => useGoingPublic.setState({ waiting: null }), []);

  function toggle(): void {
    act('toggle_public');
    if (!user) {
      setPendingShareIntent({ characterId: id, createdAt: Date.now() });
      setOpen('sign-in');
    } else if (!shared && !described && kind === 'custom') {
      useGoingPublic.setState({ waiting: id });
      showTab('personality');
    } else {
      setOpen('sharing');
    }
  }

  return (
    <>
      <ProfileRow
        row="public"
        label={t('Public')}
        tip={t('Others can invite {name}. Memory stays private.', { name })}
        value={shared ? t('On') : t('Off')}
      >
        <Toggle
          aria-label={
            shared
              ? t('Companion is public. Turn off to make private.')
              : t('Companion is private. Turn on to make public.')
          }
          on={shared}
          disabled={shared && !user}
          onChange={toggle}
        />
      </ProfileRow>
      {open === 'sharing' && <SharingDialog companion={companion} onClose={() => setOpen(null)} />}
      {open === 'sign-in' && (
        <SignInModal
          framingLabel={t('share this companion')}
          onClose={() => {
            setOpen(null);
            // After a sign-in she becomes public by itself, once the terms are accepted.
            if (useAuthStore.getState().state.kind !== 'signed_in') setPendingShareIntent(null);
          }}
        />
      )}
    </>
  );
}
