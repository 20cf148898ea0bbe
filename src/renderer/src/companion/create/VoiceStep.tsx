import { useT } from '../../i18n/lang';
import { VoicePicker } from '../voice/VoicePicker';
import { paramsOf, pickFields, pickOf } from '../voice/voiceDraft';
import { Question } from './Question';
import type { Creation } from './useCreation';

export function VoiceStep({ creation }: { creation: Creation }) {
  const t = useT();
  const { answers, answer, isLast, openNextStep } = creation;
  const { voice } = answers;
  return (
    <Question
      creation={creation}
      title={t('Pick their voice?')}
      hint={t(
        'Auto picks one that fits their personality. Tap play to hear a sample; you can change this later.',
      )}
      nextLabel={isLast ? t('Finish') : t('Next')}
      onNext={openNextStep}
    >
      <VoicePicker
        value={voice.voiceId}
        valueOwn={pickOf(voice)}
        onChange={(voiceId, own) =>
          answer({ voice: { ...voice, voiceId, ...pickFields(own), voiceShared: null } })
        }
        params={paramsOf(voice)}
        onParamsChange={({ pitch, calmness }) => answer({ voice: { ...voice, pitch, calmness } })}
        surface="create"
      />
    </Question>
  );
}
