import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ArrivedReport } from '#shared/entrance/arrival';
import type { AnimaShownKind } from '#shared/faces/anima';
import { useReducedMotion } from '../../components/useReducedMotion';
import { entranceKeyframes, entranceMs } from './entranceKeyframes';

const SETTLE_MS = 300;
/** She comes as she is if nothing better turns up until then. */
const RESOLVE_MS = 2500;

interface EntranceProps {
  /** She comes in now, and isn't just there. */
  isEntering: boolean;
  height: number;
  isSeen: boolean;
  /** What she is shown as, once that is known. */
  kind: AnimaShownKind | null;
  onArrived: (how: ArrivedReport) => void;
  /** Her figure. */
  children: ReactNode;
}

/** Lets her come into her room, as soon as there is something to show and somebody to see it. */
export function Entrance(props: EntranceProps) {
  const { isEntering, height, isSeen, kind, children } = props;
  const isReduced = useReducedMotion();
  const her = useRef<HTMLDivElement>(null);
  const [isHidden, setHidden] = useState(isEntering);
  const [isReady, setReady] = useState(false);
  const hasArrived = useRef(false);
  const canCome = isSeen || !isEntering;

  useEffect(() => {
    if (!canCome) return setReady(false);
    const timer = setTimeout(setReady, kind ? SETTLE_MS : RESOLVE_MS, true);
    return () => clearTimeout(timer);
  }, [canCome, kind]);

  const arrive = useEffectEvent((played: boolean) => {
    hasArrived.current = true;
    props.onArrived({ played, reduced: isEntering && isReduced, kind });
  });
  const play = useEffectEvent(() =>
    her.current?.animate(entranceKeyframes(height, isReduced), entranceMs(isReduced)),
  );
  useEffect(() => {
    if (!isReady || hasArrived.current) return;
    setHidden(false);
    if (!isEntering) return arrive(false);
    const entrance = play();
    if (!entrance) return arrive(false);
    entrance.onfinish = () => arrive(true);
    return () => {
      // Whoever is interrupted is in, and hasn't been seen coming.
      entrance.onfinish = null;
      entrance.cancel();
    };
  }, [isReady, isEntering]);

  return (
    <div ref={her} style={{ height, opacity: isHidden ? 0 : undefined }}>
      {children}
    </div>
  );
}
