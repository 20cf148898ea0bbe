import { Tabs as Base } from '@base-ui/react/tabs';
import type { ReactElement, ReactNode } from 'react';
import seg from './Seg.module.css';
import styles from './Tabs.module.css';

interface TabsProps<V extends string> {
  value: V | null;
  onChange: (value: V) => void;
  vertical?: boolean;
  className?: string;
  /** Takes the place of the element around them, such as a `Group` with the strip beside its rows. */
  render?: ReactElement;
  /** A `TabStrip`, and a `TabPanel` for each of its tabs. */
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
  /** Looks like a `Seg`; for tabs within a tab. */
  segmented?: boolean;
  'aria-label': string;
}

/** The names of the tabs. One may be `current`: what is in use, whatever is looked at. */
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

/** What a tab shows. With `keep` it stays as it is while another tab is looked at. */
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
