import {
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { useModality } from '../components/modality';
import { TypedText } from '../guide/TypedText';
import { useKeys } from '../guide/useKeys';
import { useTypewriter } from '../guide/useTypewriter';
import { useT } from '../i18n/lang';
import styles from './Guide.module.css';
import { Spotlight } from './Spotlight';
import type { Pointer } from './steps';
import { type Box, grown, overlap, useTargets } from './useTargets';

const CHAR_MS = 22;
const MOUTH_MS = 240;
const CLOSING_MS = 450;
const MARGIN = 16;
const PAD = 8;
/** Above every dialog, and below the window's own buttons. */
const Z = 3400;

interface GuideProps {
  step: string;
  pointer: Pointer;
  text: string;
  /** The user goes on to the next step. */
  onNext?: () => void;
  onSkip?: () => void;
  isClosing: boolean;
  /** What she asks, once she has said it. */
  children?: ReactNode;
}

/** The guide in a corner of the window, who points at one thing after the other. */
export function Guide({ step, pointer, text, isClosing, onNext, onSkip, children }: GuideProps) {
  const t = useT();
  const { targets, isUsed, isTight, isFarDown } = pointer;
  const typed = useTypewriter(text, CHAR_MS, CHAR_MS);
  const boxes = useTargets(targets, isFarDown);
  const overlay = useRef<HTMLDivElement>(null);
  const advance = () => {
    if (typed.done && !isUsed) onNext?.();
  };

  useKeys((key) => key === 'Enter' && advance());
  const bubble = useRef<HTMLButtonElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step says something new
  useEffect(() => bubble.current?.focus(), [step]);

  return createPortal(
    <div
      ref={overlay}
      className={styles.overlay}
      data-closing={isClosing || undefined}
      data-step={step}
      // What is to be used must be within reach.
      data-above-dialogs={isUsed}
    >
      {!isUsed && <Attention of={overlay} />}
      <Spotlight boxes={boxes} isTight={isTight} isOpen={isUsed} onClick={advance} />
      <Corner boxes={boxes} isTalking={!typed.done}>
        <section role="dialog" aria-modal={!isUsed} aria-label={t('Tutorial')} tabIndex={-1}>
          {children ? (
            <div className={styles.bubble}>
              <TypedText text={text} typed={typed} />
              {typed.done && <div className={styles.choices}>{children}</div>}
            </div>
          ) : (
            <button
              type="button"
              ref={bubble}
              className={styles.bubble}
              disabled={isUsed}
              onClick={advance}
            >
              <TypedText text={text} typed={typed} />
            </button>
          )}
        </section>
      </Corner>
      {onSkip && (
        <button type="button" className={styles.skip} onClick={onSkip}>
          {'> '}
          {t('Skip tutorial')}
        </button>
      )}
    </div>,
    document.body,
  );
}

/** Lets the guide fade away before `end` is called; only the first call counts. */
export function useClosing(): [boolean, (end: () => void) => void] {
  const [isClosing, setClosing] = useState(false);
  const close = (end: () => void) => {
    if (isClosing) return;
    setClosing(true);
    setTimeout(end, CLOSING_MS);
  };
  return [isClosing, close];
}

/** Keeps the keyboard from what lies in the dark. */
function Attention({ of }: { of: RefObject<HTMLElement | null> }) {
  useModality(of, Z);
  return null;
}

interface CornerProps {
  boxes: readonly Box[];
  isTalking: boolean;
  children: ReactNode;
}

/** Where the guide stands: at the left, unless she would stand before what she points at. */
function Corner({ boxes, isTalking, children }: CornerProps) {
  const ref = useRef<HTMLDivElement>(null);
  const [isRight, setRight] = useState(false);
  const isMouthOpen = useMouth(isTalking);
  useLayoutEffect(() => {
    const { offsetWidth: width = 0, offsetHeight: height = 0 } = ref.current ?? {};
    const top = innerHeight - MARGIN - height;
    const isFree = (left: number) =>
      !boxes.some((box) => overlap(grown(box, PAD), { top, left, width, height }));
    setRight(!isFree(MARGIN) && isFree(innerWidth - MARGIN - width));
  }, [boxes]);
  const look = `${isMouthOpen ? 'talk' : 'stand'}${isRight ? '' : '-flipped'}`;
  return (
    <div ref={ref} className={styles.corner} data-right={isRight || undefined}>
      <img className={styles.juk} src={`./img/onboard/juk-${look}.png`} alt="" draggable={false} />
      {children}
    </div>
  );
}

function useMouth(isTalking: boolean): boolean {
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    if (!isTalking) return;
    const timer = setInterval(() => setOpen((open) => !open), MOUTH_MS);
    return () => {
      clearInterval(timer);
      setOpen(false);
    };
  }, [isTalking]);
  return isOpen;
}
