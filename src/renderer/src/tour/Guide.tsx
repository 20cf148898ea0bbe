import {
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { useModality } from '../components/modality';
import { ScreenReaderText } from '../components/ScreenReaderText';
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
/** What ends so close to the window's lower edge lies along it. */
const FOOT = 32;
/** Above every dialog, and below the window's own buttons. */
const Z = 3400;

/** Where the guide asks something at home: over the free places, if there are any. */
export const BESIDE_PARTY: Pointer = { targets: [], isAtRight: true };

interface GuideProps {
  step: string;
  pointer: Pointer;
  text: string;
  /** She only stands by: the window stays light, and whatever is in it can be used. */
  isAside?: boolean;
  /** Goes on to the next step. */
  onNext?: () => void;
  /** Goes on by itself, so long after all of it was said. */
  lastsMs?: number;
  onSkip?: () => void;
  isClosing: boolean;
  /** What she asks, once she has said it. */
  children?: ReactNode;
}

/** The guide in a corner of the window, who points at one thing after the other. */
export function Guide(props: GuideProps) {
  const {
    step,
    pointer,
    text,
    isAside = false,
    isClosing,
    onNext,
    lastsMs,
    onSkip,
    children,
  } = props;
  const t = useT();
  const { targets, isTight, isFarDown, isAtRight } = pointer;
  const typed = useTypewriter(text, CHAR_MS, CHAR_MS);
  const boxes = useTargets(targets, isFarDown);
  const overlay = useRef<HTMLDivElement>(null);
  const skip = useId();
  const advance = () => {
    if (typed.done) onNext?.();
  };
  useKeys((key) => key === 'Enter' && advance());

  const advanceAlone = useEffectEvent(advance);
  useEffect(() => {
    if (!typed.done || lastsMs === undefined) return;
    const timer = setTimeout(advanceAlone, lastsMs);
    return () => clearTimeout(timer);
  }, [typed.done, lastsMs]);

  const onTyped = useEffectEvent(() => onNext?.());
  useEffect(() => {
    if (!isAside) return;
    // Whoever writes already needn't be told where.
    window.addEventListener('input', onTyped);
    return () => window.removeEventListener('input', onTyped);
  }, [isAside]);

  const bubble = useRef<HTMLButtonElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each step says something new
  useEffect(() => {
    if (!isAside) bubble.current?.focus();
  }, [step, isAside]);

  return createPortal(
    <div
      ref={overlay}
      className={styles.overlay}
      data-closing={isClosing || undefined}
      data-step={step}
      data-aside={isAside || undefined}
    >
      {!isAside && <Attention of={overlay} />}
      <Spotlight boxes={boxes} isTight={isTight} isLight={isAside} onClick={advance} />
      <Corner boxes={boxes} isAtRight={isAtRight} isTalking={!typed.done}>
        <ScreenReaderText role="status">{text}</ScreenReaderText>
        <section
          aria-label={t('Tutorial')}
          tabIndex={-1}
          {...(!isAside && { role: 'dialog', 'aria-modal': true, 'aria-owns': skip })}
        >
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
              disabled={!onNext}
              onClick={advance}
            >
              <TypedText text={text} typed={typed} />
            </button>
          )}
        </section>
      </Corner>
      {onSkip && (
        <button id={skip} type="button" className={styles.skip} onClick={onSkip}>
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
  isAtRight?: boolean;
  isTalking: boolean;
  children: ReactNode;
}

/** Where the guide stands: at the left, unless she would stand before what she points at. */
function Corner({ boxes, isAtRight = false, isTalking, children }: CornerProps) {
  const ref = useRef<HTMLDivElement>(null);
  const [{ isRight, ground }, setPlace] = useState<Place>({ isRight: isAtRight });
  const isMouthOpen = useMouth(isTalking);
  useLayoutEffect(() => {
    if (ref.current && !isAtRight) setPlace(placeFor(ref.current, boxes));
  }, [boxes, isAtRight]);
  const look = `${isMouthOpen ? 'talk' : 'stand'}${isRight ? '' : '-flipped'}`;
  return (
    <div
      ref={ref}
      className={styles.corner}
      data-right={isRight || undefined}
      style={{ bottom: ground }}
    >
      <img className={styles.juk} src={`./img/onboard/juk-${look}.png`} alt="" draggable={false} />
      {children}
    </div>
  );
}

interface Place {
  isRight: boolean;
  /** How high above the window's foot she stands, where that isn't as usual. */
  ground?: number;
}

function placeFor(corner: HTMLElement, boxes: readonly Box[]): Place {
  const { offsetWidth: width, offsetHeight: height } = corner;
  const hidden = (left: number) => {
    const her = { top: innerHeight - MARGIN - height, left, width, height };
    return Math.max(0, ...boxes.map((box) => overlap(grown(box, PAD), her)));
  };
  const atRight = hidden(innerWidth - MARGIN - width);
  if (atRight >= hidden(MARGIN)) return { isRight: false };
  // What lies along the window's foot is what she stands on.
  const floor = boxes.find(({ top, height }) => top + height >= innerHeight - FOOT);
  const isInTheWay = floor && atRight > 0;
  return { isRight: true, ground: isInTheWay ? innerHeight - floor.top + PAD : undefined };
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
