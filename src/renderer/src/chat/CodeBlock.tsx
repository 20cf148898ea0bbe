import { CopyButton } from '../components/CopyButton';
import { useT } from '../i18n/lang';
import styles from './CodeBlock.module.css';

/** Code as it was written: a long line scrolls, and all of it can be copied at once. */
export function CodeBlock({ code, tabIndex }: { code: string; tabIndex: number }) {
  const t = useT();
  return (
    <div className={styles.block}>
      <pre tabIndex={tabIndex}>{code}</pre>
      <CopyButton text={code} tabIndex={tabIndex} aria-label={t('Copy code')} />
    </div>
  );
}
