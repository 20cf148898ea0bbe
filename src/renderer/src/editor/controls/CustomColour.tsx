import { PlusIcon } from '../../components/icons';
import { Popover } from '../../components/Popover';
import { useT } from '../../i18n/lang';
import { notePickerOpened } from '../analytics/session';
import { ColourMixer, type OnColour } from './ColourMixer';
import styles from './CustomColour.module.css';

interface CustomColourProps {
  /** The colour to start from. */
  value: string;
  /** The current colour is a custom one. */
  isActive: boolean;
  gesture: string;
  onColour: OnColour;
}

/** The last swatch in a row, which opens the mixer. */
export function CustomColour({ isActive, ...mixer }: CustomColourProps) {
  const t = useT();
  const name = t('Custom color');
  return (
    <Popover
      aria-label={name}
      align="end"
      onOpen={notePickerOpened}
      trigger={
        <button
          type="button"
          className={styles.custom}
          aria-label={name}
          aria-pressed={isActive}
          data-tip={name}
          style={{ '--colour': isActive ? mixer.value : undefined } as React.CSSProperties}
        >
          {!isActive && <PlusIcon size={10} />}
        </button>
      }
    >
      <ColourMixer {...mixer} />
    </Popover>
  );
}
