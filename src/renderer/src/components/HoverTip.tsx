import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { useT } from '../i18n/lang';
import styles from './HoverTip.module.css';
import { InfoIcon } from './icons';

interface HoverTipProps {
  text: string;
  onOpen?: () => void;
  /** The edge of the trigger that the text is aligned with. */
  align?: 'start' | 'end';
  className?: string;
  'aria-label'?: string;
  children: ReactNode;
}

/** Text with an explanation on hover or focus. Controls use `data-tip` instead. */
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
      // biome-ignore lint/a11y/noNoninteractiveTabindex: keyboard users need the focus to see the tip
      tabIndex={0}
      data-tip={text}
      data-tip-at={align}
      aria-description={rest['aria-label'] ? undefined : text}
    />
  );
}

/** An "i" beside a label that shows a long explanation. */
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
      // A click elsewhere closes tips, but here it should open one.
      onClick={(event) => event.stopPropagation()}
    >
      <InfoIcon size={14} />
    </button>
  );
}
