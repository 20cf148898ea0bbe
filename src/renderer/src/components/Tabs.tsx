import { Tabs as Base } from '@base-ui/react/tabs';
import type { ReactElement, ReactNode } from 'react';
import seg from './Seg.module.css';
import styles from './Tabs.module.css';

interface TabsProps<V extends string> {
  value: V | null;
  onChange: (value: V) => void;
  vertical?: boolean;
  className?: string;
  /** Replaces the surrounding element, for example with a `Group`. */
  render?: ReactElement;
  /** A `TabStrip`, and one `TabPanel` for each tab. */
  children?: ReactNode;
}

export function Tabs<V extends string>({ onChange, vertical, ...rest }: TabsProps<V>) {
  return (
    <Base.Root
      {...rest}
      orientation={vertical ? 'vertical' : 'horizontal'}
      onValueChange={(value) => onChange(value as V)}
    />
  );
}

interface TabStripProps<V extends string> {
  tabs: readonly { value: V; label: ReactNode; current?: boolean }[];
  /** Looks like a `Seg`, for tabs inside a tab. */
  segmented?: boolean;
  'aria-label': string;
}

/** The labels of the tabs. `current` marks the option in use, whichever tab is open. */
export function TabStrip<V extends string>({ tabs, segmented = false, ...rest }: TabStripProps<V>) {
  return (
    <Base.List {...rest} className={segmented ? seg.seg : styles.strip} activateOnFocus>
      {tabs.map(({ value, label, current }) => (
        <Base.Tab
          key={value}
          value={value}
          className={segmented ? seg.option : styles.tab}
          aria-current={current || undefined}
        >
          {label}
        </Base.Tab>
      ))}
    </Base.List>
  );
}

/** The content of a tab. `keep` preserves its state while another tab is open. */
export function TabPanel({
  value,
  keep,
  className,
  children,
}: {
  value: string;
  keep?: boolean;
  className?: string;
  children: ReactNode;
}) {
  return (
    <Base.Panel value={value} keepMounted={keep} className={`${styles.panel} ${className ?? ''}`}>
      {children}
    </Base.Panel>
  );
}
