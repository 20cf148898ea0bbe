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
const PADDING = 8;
/** Things that end this close to the window's lower edge count as touching it. */
const FLOOR_HEIGHT = 32;
/** Above every dialog, and below the window's own buttons. */
const Z_INDEX = 3400;

/** Puts the guide on the right of the home screen, over its free places. */
export const BESIDE_PARTY: Pointer = { targets: [], isAtRight: true };

interface GuideProps {
  step: string;
  pointer: Pointer;
  text: string;
  /** The guide covers nothing: the window stays light and usable. */
  isAside?: boolean;
  onNext?: () => void;
  /** Continues without the user, this long after the whole text is shown. */
  lastsMs?: number;
  onSkip?: () => void;
  isClosing: boolean;
  /** Answers, shown after the whole text. */
  children?: ReactNode;
}

/** The guide in a corner of the window, pointing at one thing at a time. */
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

  const autoAdvance = useEffectEvent(advance);
  useEffect(() => {
    if (!typed.done || lastsMs === undefined) return;
    const timer = setTimeout(autoAdvance, lastsMs);
    return () => clearTimeout(timer);
  }, [typed.done, lastsMs]);

  const onTyped = useEffectEvent(() => onNext?.());
  useEffect(() => {
    if (!isAside) return;
    // A user who types has found the field, so continue.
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
      {!isAside && <FocusTrap container={overlay} />}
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

/** Returns a function that fades the guide out and then calls `end`. Only its first call counts. */
export function useClosing(): [boolean, (end: () => void) => void] {
  const [isClosing, setClosing] = useState(false);
  const close = (end: () => void) => {
    if (isClosing) return;
    setClosing(true);
    setTimeout(end, CLOSING_MS);
  };
  return [isClosing, close];
}

/** Keeps the keyboard focus inside the guide while the window is dark. */
function FocusTrap({ container }: { container: RefObject<HTMLElement | null> }) {
  useModality(container, Z_INDEX);
  return null;
}

interface CornerProps {
  boxes: readonly Box[];
  isAtRight?: boolean;
  isTalking: boolean;
  children: ReactNode;
}

/** Places the guide on the left, unless she would cover what she points at. */
function Corner({ boxes, isAtRight = false, isTalking, children }: CornerProps) {
  const ref = useRef<HTMLDivElement>(null);
  const [{ isRight, ground }, setPlace] = useState<Place>({ isRight: isAtRight });
  const isMouthOpen = useMouth(isTalking);
  useLayoutEffect(() => {
    if (ref.current && !isAtRight) setPlace(placeFor(ref.current, boxes));
  }, [boxes, isAtRight]);
  const pose = `${isMouthOpen ? 'talk' : 'stand'}${isRight ? '' : '-flipped'}`;
  return (
    <div
      ref={ref}
      className={styles.corner}
      data-right={isRight || undefined}
      style={{ bottom: ground }}
    >
      <img className={styles.juk} src={`./img/onboard/juk-${pose}.png`} alt="" draggable={false} />
      {children}
    </div>
  );
}

interface Place {
  isRight: boolean;
  /** Distance from the window's lower edge, if it isn't the usual one. */
  ground?: number;
}

function placeFor(corner: HTMLElement, boxes: readonly Box[]): Place {
  const { offsetWidth: width, offsetHeight: height } = corner;
  const coveredWidth = (left: number) => {
    const guide = { top: innerHeight - MARGIN - height, left, width, height };
    return Math.max(0, ...boxes.map((box) => overlap(grown(box, PADDING), guide)));
  };
  const coveredAtRight = coveredWidth(innerWidth - MARGIN - width);
  if (coveredAtRight >= coveredWidth(MARGIN)) return { isRight: false };
  // Stand on top of whatever lies along the lower edge.
  const floor = boxes.find(({ top, height }) => top + height >= innerHeight - FLOOR_HEIGHT);
  const isInTheWay = floor && coveredAtRight > 0;
  return { isRight: true, ground: isInTheWay ? innerHeight - floor.top + PADDING : undefined };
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
