import { setLighting } from '#shared/rooms/edits';
import {
  DEFAULT_LIGHTING,
  isNeutralLighting,
  LIGHTING_RANGE,
  type RoomLighting,
} from '#shared/rooms/lighting';
import { Button } from '../../components/Button';
import { Slider } from '../../components/Slider';
import { useT } from '../../i18n/lang';
import { percentage } from '../../i18n/sentences';
import { useCompanion } from '../../stores/companions';
import { SwitchRow } from '../controls/SwitchRow';
import { edit, endEditGesture, useEditorStore, useRoom } from '../editorStore';
import styles from './LightingPanel.module.css';

const signed = (value: number) => (value > 0 ? `+${value}` : `${value}`);

const SLIDERS = [
  { key: 'brightness', label: 'Brightness', show: signed },
  { key: 'dim', label: 'Dim overlay', show: percentage },
  { key: 'warmth', label: 'Warmth', show: signed },
] as const;

/** Sliders for the brightness and warmth of the light. */
export function LightingPanel() {
  const t = useT();
  const { lighting = DEFAULT_LIGHTING } = useRoom().state;
  const id = useEditorStore(({ characterId }) => characterId);
  const name = useCompanion(id)?.name;
  const change = (light: Partial<RoomLighting>, gesture?: string) =>
    edit((room) => setLighting(room, light), gesture);
  return (
    <div className={styles.lighting}>
      {SLIDERS.map(({ key, label, show }) => {
        const [min, max] = LIGHTING_RANGE[key];
        return (
          <Slider
            key={key}
            labelled
            label={t(label)}
            value={lighting[key]}
            min={min}
            max={max}
            show={show(lighting[key])}
            onChange={(value) => change({ [key]: value }, `light:${key}`)}
            onEnd={endEditGesture}
          />
        );
      })}
      <SwitchRow
        label={name ? t('Include {name}', { name }) : t('Include the character')}
        on={lighting.character}
        onChange={(character) => change({ character })}
      />
      <div>
        <Button
          kind="secondary"
          disabled={isNeutralLighting(lighting) && !lighting.character}
          onClick={() => change(DEFAULT_LIGHTING)}
        >
          {t('Reset')}
        </Button>
      </div>
    </div>
  );
}
