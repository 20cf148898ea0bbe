import { useState } from 'react';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';

export function FactoryResetConfirmModal({ onClose }: { onClose: () => void }) {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const erase = () => {
    setBusy(true);
    setError(null);
    // If it succeeds, the program restarts before it can answer.
    kez.factoryReset().catch((failure) => {
      setError(userFacingError(failure, t('Factory reset failed.')));
      setBusy(false);
    });
  };
  return (
    <ConfirmDialog
      danger
      scrimClose
      title={t('Factory reset Kez?')}
      confirm={busy ? t('Erasing…') : t('Erase everything')}
      busy={busy}
      error={error}
      onConfirm={erase}
      onCancel={onClose}
    >
      {t(
        "This deletes everything Kez keeps on this device: every companion, their memories and chat history, your settings, your sign-in, and any saved API keys. Data stored in your cloud account is not touched. Kez will restart like a fresh install. This can't be undone.",
      )}
    </ConfirmDialog>
  );
}
