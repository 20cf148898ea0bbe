import { useState } from 'react';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { isAnyGoingOn, usePlaying } from '../stores/playing';

export function SignOutConfirmModal({ onClose }: { onClose: () => void }) {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const isPlaying = usePlaying(isAnyGoingOn);
  const signOut = () => {
    setBusy(true);
    kez.signOut().then(onClose, () => setBusy(false));
  };
  return (
    <ConfirmDialog
      scrimClose
      title={isPlaying ? t('Sign out will stop your bot. Continue?') : t('Sign out?')}
      cancel={t('Stay signed in')}
      confirm={busy ? t('Signing out…') : t('Sign out')}
      busy={busy}
      onConfirm={signOut}
      onCancel={onClose}
    >
      {t(
        "This account's companions, chats and API key stay on this computer. You'll see them again when you sign in.",
      )}
    </ConfirmDialog>
  );
}
