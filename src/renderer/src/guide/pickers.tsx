import { type MouseEvent, type ReactNode, useState } from 'react';
import type { Message } from '#shared/i18n/message';
import { COMPANION_DYNAMICS, type CompanionDynamic } from '#shared/preferences';
import { Button } from '../components/Button';
import { onSingleClick } from '../components/onSingleClick';
import { useT } from '../i18n/lang';
import { ART_OPTIONS, type ArtStyle } from './options';
import styles from './pickers.module.css';

export const Pills = ({ children }: { children: ReactNode }) => (
  <div className={styles.pills}>{children}</div>
);

interface PillProps {
  chosen?: boolean;
  onClick: (event: MouseEvent) => void;
  children: ReactNode;
}

/** An answer, drawn on the sky. */
export const Pill = ({ chosen, ...rest }: PillProps) => (
  <button {...rest} type="button" className={styles.pill} aria-pressed={chosen} />
);

/** A quiet button for anything that isn't an answer, such as "Back". */
export const Aside = ({ onClick, children }: Omit<PillProps, 'chosen'>) => (
  <button type="button" className={styles.aside} onClick={onClick}>
    {children}
  </button>
);

interface PickerActionsProps {
  onBack?: () => void;
  children?: ReactNode;
}

/** The buttons below the answers that lead on or back. */
export function PickerActions({ onBack, children }: PickerActionsProps) {
  const t = useT();
  if (!onBack && !children) return null;
  return (
    <div className={styles.actions}>
      {children}
      {onBack && <Aside onClick={onBack}>{t('Back')}</Aside>}
    </div>
  );
}

interface PillPickerProps<V extends string> {
  options: readonly { value: V; label: Message }[];
  selected?: V | null;
  onPick: (value: V) => void;
  onBack?: () => void;
  /** Further buttons after the answers. */
  children?: ReactNode;
}

/** Lets the user pick one answer, without confirming it. */
export function PillPicker<V extends string>({
  options,
  selected,
  onPick,
  onBack,
  children,
}: PillPickerProps<V>) {
  const t = useT();
  return (
    <>
      <Pills>
        {options.map(({ value, label }) => (
          <Pill
            key={value}
            chosen={selected === undefined ? undefined : value === selected}
            onClick={() => onPick(value)}
          >
            {t(label)}
          </Pill>
        ))}
      </Pills>
      <PickerActions onBack={onBack}>{children}</PickerActions>
    </>
  );
}

interface DynPickerProps {
  /** An empty list is the answer "Surprise me". */
  initial?: readonly CompanionDynamic[] | null;
  onDone: (dynamics: CompanionDynamic[]) => void;
  onBack?: () => void;
}

/** Lets the user rank the kinds of companions they like, by the order of the clicks. */
export function DynPicker({ initial, onDone, onBack }: DynPickerProps) {
  const t = useT();
  const [picked, setPicked] = useState(initial ?? []);
  const [surprise, setSurprise] = useState(initial?.length === 0);

  const toggle = (dynamic: CompanionDynamic) => {
    setSurprise(false);
    setPicked((before) =>
      before.includes(dynamic) ? before.filter((it) => it !== dynamic) : [...before, dynamic],
    );
  };
  return (
    <>
      <Pills>
        {COMPANION_DYNAMICS.map(({ value, label }) => {
          const rank = picked.indexOf(value) + 1;
          return (
            <Pill key={value} chosen={rank > 0} onClick={onSingleClick(() => toggle(value))}>
              {rank > 0 && <b className={styles.rank}>{rank}</b>}
              {t(label)}
            </Pill>
          );
        })}
        <Pill
          chosen={surprise}
          onClick={onSingleClick(() => {
            setSurprise(!surprise);
            setPicked([]);
          })}
        >
          {t('Surprise me')}
        </Pill>
      </Pills>
      <PickerActions onBack={onBack}>
        <Button
          kind="accent"
          size="lg"
          disabled={!surprise && picked.length === 0}
          onClick={() => onDone([...picked])}
        >
          {t('Done')}
        </Button>
      </PickerActions>
    </>
  );
}

interface ArtPickerProps {
  selected?: ArtStyle | null;
  onPick: (style: ArtStyle) => void;
  onBack?: () => void;
}

/** Lets the user pick an art style. Each shows two sample companions. */
export function ArtPicker({ selected, onPick, onBack }: ArtPickerProps) {
  const t = useT();
  return (
    <>
      <div className={styles.art}>
        {ART_OPTIONS.map(({ value, label }) => (
          <button
            key={value}
            type="button"
            className={styles.style}
            aria-label={t(label)}
            aria-pressed={selected === undefined ? undefined : value === selected}
            onClick={() => onPick(value)}
          >
            {['female', 'male'].map((gender) => (
              <img key={gender} src={`./img/art/${value}-${gender}.png`} alt="" draggable={false} />
            ))}
            <span>{t(label)}</span>
          </button>
        ))}
      </div>
      <PickerActions onBack={onBack} />
    </>
  );
}
