import { useEffect, useState } from 'react';
import { forgetChat } from '../chat/chatStore';
import { Button } from '../components/Button';
import { Row } from '../components/Row';
import { userFacingError } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { inProfile } from '../link/profileStore';
import { refreshCharacter, useDataStore } from '../stores/dataStore';
import { useReport } from '../stores/useReport';
import { ResetAllMemoriesConfirmModal } from './ResetAllMemoriesConfirmModal';

const MS_TO_READ = 2000;

/** Deletes the memories of all companions, one by one. */
export function ResetMemoriesRow() {
  const t = useT();
  const characters = useDataStore((state) => state.characters);
  const [asking, setAsking] = useState(false);
  const [progress, setProgress] = useState<{ done: number; total: number } | null>(null);
  const [isClean, setClean] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const report = useReport(setError);

  useEffect(() => {
    if (!isClean) return;
    const timer = setTimeout(() => setClean(false), MS_TO_READ);
    return () => clearTimeout(timer);
  }, [isClean]);

  async function reset(): Promise<void> {
    setAsking(false);
    let firstError: string | null = null;
    const attempt = (step: () => Promise<void>) =>
      step().catch((failure) => {
        firstError ??= userFacingError(failure, t('Failed to reset some memories.'));
      });
    for (const [done, { id }] of characters.entries()) {
      setProgress({ done, total: characters.length });
      await attempt(async () => {
        // Stop if the account changes: another one may have companions with the same ids.
        await inProfile(kez.resetMemory(id));
        forgetChat(id);
        await refreshCharacter(id);
      });
    }
    await attempt(() => inProfile(kez.charsForgetDeparted()));
    setProgress(null);
    if (firstError !== null) report(firstError);
    setClean(firstError === null);
  }

  const label = () => {
    if (progress) return t('Resetting {done} of {total}…', progress);
    return isClean ? t('All memories reset') : t('Reset all memories…');
  };
  return (
    <Row
      label={t('Reset all companion memories')}
      hint={t(
        'Wipes saved chat history and playtime for every companion on this device. Persona, portrait, and skin are kept.',
      )}
      error={error}
    >
      <Button
        kind="dangerSoft"
        size="sm"
        disabled={characters.length === 0}
        busy={progress !== null}
        onClick={() => {
          setError(null);
          setClean(false);
          setAsking(true);
        }}
      >
        {label()}
      </Button>
      {asking && (
        <ResetAllMemoriesConfirmModal
          characterCount={characters.length}
          onConfirm={reset}
          onCancel={() => setAsking(false)}
        />
      )}
    </Row>
  );
}
