import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ArrivedReport } from '#shared/entrance/arrival';
import type { AnimaShownKind } from '#shared/faces/anima';
import { useReducedMotion } from '../../components/useReducedMotion';
import { entranceKeyframes, entranceMs } from './entranceKeyframes';

const SETTLE_MS = 300;
/** The companion enters after this time even if her figure isn't known yet. */
const RESOLVE_MS = 2500;

interface EntranceProps {
  /** The companion walks in, and wasn't there before. */
  isEntering: boolean;
  height: number;
  isSeen: boolean;
  /** The kind of the companion's figure; `null` until it is known. */
  kind: AnimaShownKind | null;
  onArrived: (how: ArrivedReport) => void;
  /** The figure itself. */
  children: ReactNode;
}

/** Plays the companion's entrance once there is a figure to show and the room is visible. */
export function Entrance(props: EntranceProps) {
  const { isEntering, height, isSeen, kind, children } = props;
  const isReduced = useReducedMotion();
  const figure = useRef<HTMLDivElement>(null);
  const [isHidden, setHidden] = useState(isEntering);
  const [isReady, setReady] = useState(false);
  const hasArrived = useRef(false);
  const canEnter = isSeen || !isEntering;

  useEffect(() => {
    if (!canEnter) return setReady(false);
    const timer = setTimeout(setReady, kind ? SETTLE_MS : RESOLVE_MS, true);
    return () => clearTimeout(timer);
  }, [canEnter, kind]);

  const arrive = useEffectEvent((played: boolean) => {
    hasArrived.current = true;
    props.onArrived({ played, reduced: isEntering && isReduced, kind });
  });
  const play = useEffectEvent(() =>
    figure.current?.animate(entranceKeyframes(height, isReduced), entranceMs(isReduced)),
  );
  useEffect(() => {
    if (!isReady || hasArrived.current) return;
    setHidden(false);
    if (!isEntering) return arrive(false);
    const entrance = play();
    if (!entrance) return arrive(false);
    entrance.onfinish = () => arrive(true);
    return () => {
      // Show the companion without her entrance, and don't report it as played.
      entrance.onfinish = null;
      entrance.cancel();
    };
  }, [isReady, isEntering]);

  return (
    <div ref={figure} style={{ height, opacity: isHidden ? 0 : undefined }}>
      {children}
    </div>
  );
}
