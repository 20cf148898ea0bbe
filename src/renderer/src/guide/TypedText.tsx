import { ScreenReaderText } from '../components/ScreenReaderText';
import styles from './TypedText.module.css';
import type { Typed } from './useTypewriter';

/** A line as far as it has been typed. Its parent must be positioned. */
export const TypedText = ({ text, typed }: { text: string; typed: Typed }) => (
  <>
    <ScreenReaderText>{text}</ScreenReaderText>
    <span aria-hidden="true">
      {typed.shown}
      {!typed.done && <i className={styles.caret} />}
      <span className={styles.coming}>{text.slice(typed.shown.length)}</span>
    </span>
  </>
);
