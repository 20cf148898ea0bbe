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
  /** The companion's height in this room. */
  height: number;
  /** The page is visible. */
  isSeen: boolean;
  /** The wait has become long, so the line is less prominent. */
  isQuiet: boolean;
}

/** Says in the companion's place that she is on her way. */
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
  const [startedAt] = useState(() => performance.now());
  const [line, setLine] = useState(() => typedAt(text, 0, isReduced));
  useEffect(() => {
    if (!isSeen) return;
    let timer: ReturnType<typeof setTimeout>;
    const update = () => {
      const next = typedAt(text, performance.now() - startedAt, isReduced);
      setLine(next);
      if (!isReduced) timer = setTimeout(update, next.done ? DOT_TICK_MS : TYPE_TICK_MS);
    };
    update();
    return () => clearTimeout(timer);
  }, [text, startedAt, isSeen, isReduced]);
  return <TypingLine line={line} />;
}
