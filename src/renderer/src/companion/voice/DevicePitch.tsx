import { useState } from 'react';
import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { ClipButton } from './ClipButton';
import type { VoiceSelection } from './lists';
import { sampleTrouble } from './sampleTrouble';
import type { VoiceParams } from './sound';
import { useClip } from './useClip';
import styles from './VoicePicker.module.css';
import { VoiceTuner } from './VoiceTuner';

export interface DevicePitchProps extends Pick<VoiceSelection, 'value'> {
  params: VoiceParams;
  onParamsChange: (params: VoiceParams) => void;
  /** The companion has a Fish Audio voice of her own, which plays without the pitch setting. */
  pitchBypassed?: boolean;
  /** The companion whose voice the sample is spoken with. */
  previewCharacterId?: string;
}

/** Sets the pitch of a voice on the device. The device chooses the voice itself. */
export function DevicePitch({
  value,
  params,
  onParamsChange,
  pitchBypassed = false,
  previewCharacterId,
}: DevicePitchProps) {
  const t = useT();
  const clip = useClip();
  const [trouble, setTrouble] = useState<string | null>(null);

  async function toggleSample(): Promise<void> {
    setTrouble(null);
    const preview = () =>
      kez.voicePreview({
        ...(value && value !== 'none' && { voiceId: value }),
        ...(previewCharacterId && { characterId: previewCharacterId }),
      });
    await clip
      .toggle('pitch', [preview], pitchBypassed ? 1 : params.pitch)
      .catch((failure) => setTrouble(sampleTrouble(failure, t)));
  }
  return (
    <div className={styles.picker}>
      <VoiceTuner
        params={params}
        onParamsChange={onParamsChange}
        pitchBypassed={pitchBypassed}
        isOnDevice
        isTunable
        sample={
          <ClipButton
            clip={clip}
            id="pitch"
            labels={[t('Hear the pitch'), t('Stop the pitch sample')]}
            onClick={() => void toggleSample()}
          />
        }
      />
      {trouble && (
        <StatusLine state="failed" className={styles.note}>
          {trouble}
        </StatusLine>
      )}
    </div>
  );
}
