import { useState } from 'react';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { formatMb } from './speechPacks';

interface DownloadConfirmModalProps {
  name: string;
  bytes: number;
  onConfirm: () => void;
  onClose: () => void;
}

/** Asks for confirmation of a download, with its size. */
export function DownloadConfirmModal({
  name,
  bytes,
  onConfirm,
  onClose,
}: DownloadConfirmModalProps) {
  const t = useT();
  const [isConfirmed, setConfirmed] = useState(false);
  const mb = formatMb(bytes);
  return (
    <ModalShell title={t('Download {name}?', { name })} scrimClose onClose={onClose}>
      <p>
        {t('This is a one-time {mb} MB download. It is stored on this device and works offline.', {
          mb,
        })}
      </p>
      <ModalFooter>
        <Button kind="ghost" disabled={isConfirmed} onClick={onClose}>
          {t('Cancel')}
        </Button>
        <Button
          disabled={isConfirmed}
          onClick={() => {
            setConfirmed(true);
            onConfirm();
          }}
        >
          {t('Download ({mb} MB)', { mb })}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
