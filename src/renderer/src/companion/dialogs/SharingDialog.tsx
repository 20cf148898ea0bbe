import { useState } from 'react';
import type { Character } from '#shared/character';
import { applySharedVoicePick, ownVoiceOf, sharedVoiceIdOf } from '#shared/voice/choice';
import { voicePitchRate } from '#shared/voice/voicePitch';
import { Button } from '../../components/Button';
import { ConfirmDialog } from '../../components/ConfirmDialog';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { PercentBar } from '../../components/PercentBar';
import { userFacingError } from '../../errors/userFacingError';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { refreshCharacter } from '../../stores/dataStore';
import { refreshSync, useSyncStore } from '../../stores/syncStore';
import { enqueueCharacterSave, updateStoredCharacter } from '../editing/saveQueue';
import { SharedVoiceChoice } from '../voice/SharedVoiceChoice';
import { whatOthersSee } from '../whatOthersSee';
import styles from './dialogs.module.css';

interface SharingDialogProps {
  companion: Character;
  /** Makes her public if true, private if false. */
  publish: boolean;
  onClose: () => void;
}

/** Makes a companion public or private, and shows the progress. */
export function SharingDialog({ companion, publish, onClose }: SharingDialogProps) {
  const { id, metadata } = companion;
  const [phase, setPhase] = useState<'confirm' | 'working' | 'success' | 'error'>('confirm');
  const [error, setError] = useState('');
  const [voiceShared, setVoiceShared] = useState(() => sharedVoiceIdOf(metadata));
  const asksForVoice = publish && ownVoiceOf(metadata) !== null;
  const t = useT();
  const copy = useCopy(publish);
  const isPending = useSyncStore(({ becoming }) => becoming[id] === 'private');

  async function change(): Promise<void> {
    setPhase('working');
    try {
      if (asksForVoice && voiceShared !== sharedVoiceIdOf(metadata)) {
        await updateStoredCharacter(id, (latest) => ({
          ...latest,
          metadata: applySharedVoicePick(latest.metadata, voiceShared),
        }));
      }
      await enqueueCharacterSave(id, () => kez.charsSetShared({ id, shared: publish }));
      await Promise.all([refreshCharacter(id), refreshSync()]);
      setPhase('success');
    } catch (failure) {
      setError(userFacingError(failure));
      setPhase('error');
    }
  }

  if (phase === 'working') {
    return (
      <ModalShell title={copy.working} width={420} escClose={false}>
        <p className={styles.text}>{copy.work}</p>
        <div className={styles.bar}>
          <PercentBar value={null} label={copy.bar} size="sm" />
        </div>
      </ModalShell>
    );
  }
  if (phase === 'success') {
    return (
      <ModalShell
        title={isPending ? t('Your companion is not private yet') : copy.done}
        width={420}
        scrimClose
        onClose={onClose}
      >
        <p className={styles.text}>
          {isPending
            ? t(
                "Kez can't be reached right now. Until it can, other players may still find your companion. Then your companion becomes private.",
              )
            : copy.doneText}
        </p>
        <ModalFooter>
          <Button onClick={onClose}>{t('Done')}</Button>
        </ModalFooter>
      </ModalShell>
    );
  }
  const failed = phase === 'error';
  return (
    <ConfirmDialog
      scrimClose
      width={420}
      title={failed ? copy.failed : copy.question}
      confirm={failed ? t('Try again') : copy.confirm}
      cancel={failed ? t('Close') : undefined}
      error={failed ? error : null}
      onConfirm={change}
      onCancel={onClose}
    >
      {!failed && copy.text}
      {!failed && asksForVoice && (
        <SharedVoiceChoice
          characterId={id}
          value={voiceShared}
          onChange={setVoiceShared}
          pitch={voicePitchRate(companion)}
        />
      )}
    </ConfirmDialog>
  );
}

function useCopy(publish: boolean) {
  const t = useT();
  return publish
    ? {
        question: t('Allow other players to invite your companion?'),
        text: whatOthersSee(),
        confirm: t('Make public'),
        working: t('Publishing…'),
        work: t('Uploading your companion and checking it against our content guidelines.'),
        bar: t('Publishing'),
        done: t('Your companion is now public'),
        doneText: t('Other players can find and invite it from the World tab.'),
        failed: t("Couldn't publish"),
      }
    : {
        question: t('Make this companion private?'),
        text: t('Other players will no longer be able to invite your companion. Are you sure?'),
        confirm: t('Make private'),
        working: t('Updating…'),
        work: t('Making your companion private.'),
        bar: t('Updating'),
        done: t('Your companion is now private'),
        doneText: t('It is no longer visible in the World tab.'),
        failed: t("Couldn't update sharing"),
      };
}
