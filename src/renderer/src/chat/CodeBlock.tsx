import { CopyButton } from '../components/CopyButton';
import { useT } from '../i18n/lang';
import styles from './CodeBlock.module.css';

/** A block of code with a copy button. Long lines scroll. */
export function CodeBlock({ code, tabIndex }: { code: string; tabIndex: number }) {
  const t = useT();
  return (
    <div className={styles.block}>
      <pre tabIndex={tabIndex}>{code}</pre>
      <CopyButton text={code} tabIndex={tabIndex} aria-label={t('Copy code')} />
    </div>
  );
}
