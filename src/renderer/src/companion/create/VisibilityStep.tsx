import { PickTiles } from '../../components/PickTiles';
import { useT } from '../../i18n/lang';
import { SharedVoiceChoice } from '../voice/SharedVoiceChoice';
import { whatOthersSee } from '../whatOthersSee';
import styles from './AddCharacterScreen.module.css';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function VisibilityStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { id, answers, answer, busy, isLast, openNextStep } = creation;
  const { visibility, voice } = answers;
  const label = () => {
    if (busy) return t('Saving…');
    return isLast ? t('Finish') : t('Next');
  };
  return (
    <Question
      creation={creation}
      title={t('Visible to other players?')}
      hint={t(
        'Public companions appear in the World tab and anyone can connect them. Private stays only in your party.',
      )}
      nextLabel={label()}
      nextDisabled={!visibility}
      onNext={openNextStep}
    >
      <PickTiles
        aria-label={t('Visible to other players?')}
        value={visibility}
        tiles={[
          { value: 'public', name: t('Yes, share with other players'), disabled: busy },
          { value: 'private', name: t('No, keep private'), disabled: busy },
        ]}
        onPick={(choice) => answer({ visibility: choice })}
      />
      {visibility === 'public' && (
        <p role="status" className={styles.consequence}>
          {whatOthersSee()}
        </p>
      )}
      {visibility === 'public' && id && voice.voiceId && voice.ownName && !voice.isLibrary && (
        <SharedVoiceChoice
          characterId={id}
          ownGender={voice.ownGender ?? undefined}
          value={voice.voiceShared}
          onChange={(voiceShared) => answer({ voice: { ...voice, voiceShared } })}
          pitch={voice.pitch}
        />
      )}
    </Question>
  );
}
