import type { ReactNode } from 'react';
import { Button } from '../../components/Button';
import { Row } from '../../components/Row';
import { Slider } from '../../components/Slider';
import { useT } from '../../i18n/lang';
import { decimal } from '../../i18n/sentences';
import { CALMNESS_DEFAULT, normalizeVoiceParams, PITCH_DEFAULT, type VoiceParams } from './sound';
import styles from './VoicePicker.module.css';

interface VoiceTunerProps {
  params: VoiceParams;
  onParamsChange: (params: VoiceParams) => void;
  isOnDevice?: boolean;
  isTunable: boolean;
  /** The companion has a voice that ignores the pitch. */
  pitchBypassed?: boolean;
  note?: string | null;
  /** A button that plays a sample with this pitch. */
  sample?: ReactNode;
}

/** Sets the pitch and calmness of a voice. */
export function VoiceTuner({
  params,
  onParamsChange,
  isOnDevice,
  isTunable,
  pitchBypassed,
  note,
  sample,
}: VoiceTunerProps) {
  const t = useT();
  const change = (change: VoiceParams) =>
    onParamsChange(normalizeVoiceParams({ ...params, ...change }));
  const { pitch = PITCH_DEFAULT, calmness = CALMNESS_DEFAULT } = params;
  const why = !isTunable
    ? t('Pick a voice to tune it.')
    : isOnDevice && pitchBypassed
      ? t('Their own Fish Audio voice plays without the pitch setting.')
      : note;
  const reset = (key: 'pitch' | 'calmness', usual: number) =>
    isTunable &&
    params[key] !== undefined && (
      <Button kind="quiet" size="sm" onClick={() => change({ [key]: usual })}>
        {t('Reset')}
      </Button>
    );
  return (
    <section className={styles.tuner} aria-label={t('Tune the voice')}>
      {why && <p className={styles.note}>{why}</p>}
      <Row label={t('Pitch')} hint={t('Higher or lower voice. Speaking pace stays the same.')}>
        {sample}
        {reset('pitch', PITCH_DEFAULT)}
        <Slider
          label={t('Pitch')}
          min={0.85}
          max={1.4}
          step={0.01}
          value={pitch}
          show={decimal(pitch, 2)}
          disabled={!isTunable}
          onChange={(pitch) => change({ pitch })}
        />
      </Row>
      {!isOnDevice && (
        <Row
          label={t('Calmness')}
          hint={t('Higher is steadier and more even. Lower is more dramatic.')}
        >
          {reset('calmness', CALMNESS_DEFAULT)}
          <Slider
            label={t('Calmness')}
            min={0}
            max={1}
            step={0.05}
            value={calmness}
            show={decimal(calmness, 2)}
            disabled={!isTunable}
            onChange={(calmness) => change({ calmness })}
          />
        </Row>
      )}
    </section>
  );
}
