import { useT } from '../../../i18n/lang';
import styles from './Inventory.module.css';

/** A small pixel drawing, where "#" is a filled pixel. */
type Cells = readonly string[];

const HEART: Cells = [
  '.##...##.',
  '####.####',
  '#########',
  '#########',
  '.#######.',
  '..#####..',
  '...###...',
  '....#....',
];
const MEAT: Cells = ['..###', '.#####', '.#####', '.#####', '..####'];
const BONE: Cells = ['', '', '', '', '', '.....#', '......##', '......###', '.......##'];

/** The width of half an icon. */
const HALF = 5;

const pathOf = (cells: Cells, width = Number.POSITIVE_INFINITY) =>
  cells
    .flatMap((row, y) =>
      [...row.slice(0, width)].map((cell, x) => (cell === '#' ? `M${x} ${y}h1v1h-1z` : '')),
    )
    .join('');

type IconState = 'full' | 'half' | 'empty';

/** Returns the state of one of ten icons in a row, for a value up to 20. */
export function iconState(value: number, index: number): IconState {
  if (value >= 2 * (index + 1)) return 'full';
  return value === 2 * index + 1 ? 'half' : 'empty';
}

interface Part {
  cells: Cells;
  colour: string;
}

const GONE = '#3a3a44';

function Icon({
  state,
  parts,
  shine,
}: {
  state: IconState;
  parts: readonly Part[];
  shine: string;
}) {
  return (
    <svg viewBox="0 0 9 9" aria-hidden="true">
      {parts.map(({ cells, colour }) => (
        <g key={colour}>
          <path d={pathOf(cells)} fill={GONE} />
          {state !== 'empty' && (
            <path d={pathOf(cells, state === 'half' ? HALF : undefined)} fill={colour} />
          )}
        </g>
      ))}
      {state === 'full' && <path d="M2 1h1v1h-1z" fill={shine} />}
    </svg>
  );
}

const Heart = ({ state }: { state: IconState }) => (
  <Icon state={state} parts={[{ cells: HEART, colour: '#e33b3b' }]} shine="#ff8f8f" />
);

const Drumstick = ({ state }: { state: IconState }) => (
  <Icon
    state={state}
    parts={[
      { cells: MEAT, colour: '#b1633c' },
      { cells: BONE, colour: '#ece6d8' },
    ]}
    shine="#d98f66"
  />
);

const TEN = Array.from({ length: 10 }, (_, index) => index);

export function HeartsRow({ health }: { health: number }) {
  const t = useT();
  return (
    <div
      className={styles.vitals}
      role="img"
      aria-label={t('Health {value} of 20', { value: health })}
    >
      {TEN.map((index) => (
        <Heart key={index} state={iconState(health, index)} />
      ))}
    </div>
  );
}

export function FoodRow({ food }: { food: number }) {
  const t = useT();
  return (
    <div className={styles.vitals} role="img" aria-label={t('Food {value} of 20', { value: food })}>
      {TEN.map((index) => (
        <Drumstick key={index} state={iconState(food, index)} />
      ))}
    </div>
  );
}
