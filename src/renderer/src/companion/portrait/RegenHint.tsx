import { useEffect, useEffectEvent, useRef } from 'react';
import { Button } from '../../components/Button';
import { CloseIcon, SparkleIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import styles from './RegenHint.module.css';

interface RegenHintProps {
  onClose: () => void;
  /** Called for a press outside the hint and its button. */
  onOutside: () => void;
  onRegenerate: () => void;
}

/** A hint below the button that generates a new picture. */
export function RegenHint({ onClose, onOutside, onRegenerate }: RegenHintProps) {
  const t = useT();
  const hint = useRef<HTMLElement>(null);
  const press = useEffectEvent(({ target }: PointerEvent) => {
    if (!hint.current?.parentElement?.contains(target as Node)) onOutside();
  });
  const key = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'Escape') onClose();
  });
  useEffect(() => {
    const unmounted = new AbortController();
    const options = { capture: true, signal: unmounted.signal };
    document.addEventListener('pointerdown', press, options);
    document.addEventListener('keydown', key, options);
    return () => unmounted.abort();
  }, []);
  const question = t('Not happy with the look?');
  return (
    <aside ref={hint} className={styles.hint} aria-label={question}>
      <SparkleIcon size={14} />
      <p>{question}</p>
      <Button
        kind="quiet"
        size="sm"
        icon={<CloseIcon size={14} />}
        aria-label={t('Close')}
        onClick={onClose}
      />
      <Button kind="secondary" size="sm" onClick={onRegenerate}>
        {t('Regenerate')}
      </Button>
    </aside>
  );
}
