import { MouseIcon } from '../components/icons';
import { fmtNodes } from '../i18n/fmtNodes';
import { useT } from '../i18n/lang';
import styles from './GuideScene.module.css';

/** Shows how to continue, after a delay. */
export function ContinueHint({ afterMs }: { afterMs: number }) {
  const t = useT();
  return (
    <p className={styles.hint} style={{ animationDelay: `${afterMs}ms` }}>
      <span role="img" aria-label={t('Click')}>
        <MouseIcon />
      </span>
      <span>{fmtNodes(t('or {enter} to continue'), { enter: <kbd>↵</kbd> })}</span>
    </p>
  );
}
