import { useEffect, useState } from 'react';
import { ScreenReaderText } from '../../components/ScreenReaderText';
import { useReducedMotion } from '../../components/useReducedMotion';
import { useT } from '../../i18n/lang';
import { TypingLine } from '../intro/TypingLine';
import { typedAt } from '../intro/typing';
import styles from './WaitingLine.module.css';

const TYPE_TICK_MS = 33;
const DOT_TICK_MS = 200;

interface WaitingLineProps {
  name: string;
  /** How high she would stand there. */
  height: number;
  /** Somebody can see it. */
  isSeen: boolean;
  /** It has taken long, and steps back. */
  isQuiet: boolean;
}

/** Says that she is on her way, where she will stand. */
export function WaitingLine({ name, height, isSeen, isQuiet }: WaitingLineProps) {
  const t = useT();
  const text = t('Inviting {name}…', { name });
  return (
    <p
      className={styles.line}
      style={{ bottom: Math.round(0.42 * height) }}
      data-kezlink-hit
      data-quiet={isQuiet || undefined}
    >
      <Typing key={text} text={text} isSeen={isSeen} />
      <ScreenReaderText role="status">{text}</ScreenReaderText>
    </p>
  );
}

function Typing({ text, isSeen }: { text: string; isSeen: boolean }) {
  const isReduced = useReducedMotion();
  const [begin] = useState(() => performance.now());
  const [line, setLine] = useState(() => typedAt(text, 0, isReduced));
  useEffect(() => {
    if (!isSeen) return;
    let timer: ReturnType<typeof setTimeout>;
    const update = () => {
      const now = typedAt(text, performance.now() - begin, isReduced);
      setLine(now);
      if (!isReduced) timer = setTimeout(update, now.done ? DOT_TICK_MS : TYPE_TICK_MS);
    };
    update();
    return () => clearTimeout(timer);
  }, [text, begin, isSeen, isReduced]);
  return <TypingLine line={line} />;
}
