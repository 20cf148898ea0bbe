import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { useT } from '../i18n/lang';
import styles from './HoverTip.module.css';
import { InfoIcon } from './icons';

interface HoverTipProps {
  text: string;
  onOpen?: () => void;
  /** Which edge of the trigger the text stands in line with. */
  align?: 'start' | 'end';
  className?: string;
  'aria-label'?: string;
  children: ReactNode;
}

/** Words that explain themselves when they are pointed at. A control says it with `data-tip`. */
export function HoverTip({
  text,
  onOpen,
  align = 'start',
  className = '',
  ...rest
}: HoverTipProps) {
  const trigger = useRef<HTMLSpanElement>(null);
  const reportOpen = useEffectEvent(() => onOpen?.());
  useEffect(() => {
    const element = trigger.current;
    const onTipOpen = () => reportOpen();
    element?.addEventListener('tipopen', onTipOpen);
    return () => element?.removeEventListener('tipopen', onTipOpen);
  }, []);
  return (
    <span
      {...rest}
      ref={trigger}
      className={`${styles.trigger} ${className}`}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has no pointer to rest here
      tabIndex={0}
      data-tip={text}
      data-tip-at={align}
      aria-description={rest['aria-label'] ? undefined : text}
    />
  );
}

/** An "i" beside a label, for what would be too long to stand there. */
export function InfoTip({ text, label }: { text: string; label?: string }) {
  const t = useT();
  return (
    <button
      type="button"
      className={styles.info}
      data-tip={text}
      data-tip-at="start"
      aria-description={text}
      aria-label={label ?? t('More info')}
      // A click closes tips, and here it asks for one.
      onClick={(event) => event.stopPropagation()}
    >
      <InfoIcon size={14} />
    </button>
  );
}
