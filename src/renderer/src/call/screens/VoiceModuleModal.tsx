import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { PercentBar } from '../../components/PercentBar';
import { useT } from '../../i18n/lang';
import type { VoiceModuleState } from './useVoiceModule';

interface VoiceModuleModalProps {
  name: string;
  state: VoiceModuleState;
  percent: number;
  onInstall: () => void;
  onClose: () => void;
}

/** Asks before speech recognition is downloaded. */
export function VoiceModuleModal({
  name,
  state,
  percent,
  onInstall,
  onClose,
}: VoiceModuleModalProps) {
  const t = useT();
  const failed = state === 'failed';
  if (state === 'installing') {
    // The download continues after the dialog is closed.
    return (
      <ModalShell title={t('Set up voice calls')} onClose={onClose}>
        <p>{t('Downloading the voice module… {pct}%', { pct: percent })}</p>
        <PercentBar value={percent} label={t('Downloading the voice module…')} hideLabel />
      </ModalShell>
    );
  }
  return (
    <ModalShell
      title={failed ? t('Download failed') : t('Set up voice calls')}
      width={420}
      onClose={onClose}
    >
      <p>
        {failed
          ? t("The voice module couldn't be downloaded. Check your connection and try again.")
          : t(
              'Calling {name} needs the voice module, a one-time ~40 MB download that lets Kez understand your voice. Install it now?',
              { name },
            )}
      </p>
      <ModalFooter>
        <Button kind="ghost" onClick={onClose}>
          {failed ? t('Back') : t('Not now')}
        </Button>
        <Button onClick={onInstall}>{failed ? t('Retry') : t('Install')}</Button>
      </ModalFooter>
    </ModalShell>
  );
}
