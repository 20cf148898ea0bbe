import { Swatches } from '../../components/Swatches';
import { useT } from '../../i18n/lang';
import { noteColour } from '../analytics/session';
import type { OnColour } from './ColourMixer';
import { CustomColour } from './CustomColour';
import { colourChoice } from './colourChoice';

const AUTOMATIC = 'automatic';
const CYCLE = 'cycle';
const RAINBOW = 'conic-gradient(#e8697a, #e9b04c, #9fc65a, #4fb8a8, #5b8fe0, #b078d8, #e8697a)';

interface PartSwatchesProps {
  'aria-label': string;
  colours: readonly string[];
  /** The current colour; `null` for the default. */
  value: string | null;
  gesture: string;
  onColour: OnColour;
  /** A colour derived from another one. */
  automatic?: { colour: string; isOn: boolean; onPick: () => void };
  /** Cycles through all colours. */
  cycle?: { isOn: boolean; onToggle: (on: boolean) => void };
}

/** The colours offered for a piece, and a custom one. */
export function PartSwatches(props: PartSwatchesProps) {
  const { colours, gesture, onColour, automatic, cycle } = props;
  const t = useT();
  const special = (automatic?.isOn && AUTOMATIC) || (cycle?.isOn && CYCLE);
  const value = props.value?.toLowerCase() ?? null;
  const isCustom = !special && value !== null && !colours.includes(value);

  function pick(picked: string) {
    if (picked === CYCLE) return cycle?.onToggle(!cycle.isOn);
    noteColour('preset');
    if (picked === AUTOMATIC) automatic?.onPick();
    else onColour(picked, null);
  }
  return (
    <Swatches
      aria-label={props['aria-label']}
      value={special || value}
      swatches={[
        ...(automatic
          ? [
              {
                value: AUTOMATIC,
                name: t('Automatic'),
                look: `linear-gradient(135deg, ${automatic.colour} 50%, var(--fill-press) 50%)`,
              },
            ]
          : []),
        ...(cycle ? [{ value: CYCLE, name: t('Color cycle'), look: RAINBOW, turns: true }] : []),
        ...colourChoice(colours),
      ]}
      onPick={pick}
    >
      <CustomColour
        value={value ?? colours[0] ?? '#ffffff'}
        isActive={isCustom}
        gesture={gesture}
        onColour={onColour}
      />
    </Swatches>
  );
}
