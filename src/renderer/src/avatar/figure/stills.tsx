import { useEffect, useEffectEvent, useState } from 'react';
import type { AnimaCutout } from '#shared/faces/anima';
import type { RoomTime } from '#shared/rooms/names';
import {
  type Cutout,
  loadCutout,
  loadServerCutout,
  peekCutout,
  peekServerCutout,
} from './cutout/cutouts';
import styles from './RoomAvatar.module.css';

interface StillProps {
  /** The height in pixels. */
  height: number;
  name: string;
  onError: () => void;
  onReady?: () => void;
}

/** The companion's portrait without its background. */
export const PortraitFigure = ({ url, ...still }: StillProps & { url: string }) => (
  <CutoutFigure key={url} {...still} peek={() => peekCutout(url)} load={() => loadCutout(url)} />
);

/** The companion's portrait as the hosted service has cut it out. */
export const CloudCutoutFigure = ({ cut, ...still }: StillProps & { cut: AnimaCutout }) => (
  <CutoutFigure
    key={cut.sha256}
    {...still}
    peek={() => peekServerCutout(cut.sha256)}
    load={() => loadServerCutout(cut.sha256, cut.png)}
  />
);

function CutoutFigure({
  height,
  name,
  peek,
  load,
  ...callbacks
}: StillProps & { peek: () => Cutout | undefined; load: () => Promise<Cutout | null> }) {
  const [cutout, setCutout] = useState(peek);
  const start = useEffectEvent(load);
  const onLoaded = useEffectEvent((loaded: Cutout | null) => {
    if (!loaded) return callbacks.onError();
    setCutout(loaded);
    callbacks.onReady?.();
  });
  useEffect(() => {
    let isOver = false;
    start().then((loaded) => isOver || onLoaded(loaded));
    return () => {
      isOver = true;
    };
  }, []);
  if (!cutout) return null;
  return (
    <img
      className={styles.still}
      src={cutout.src}
      alt={name}
      width={height * cutout.aspect}
      height={height}
      draggable={false}
      data-cutout={cutout.method}
    />
  );
}

const SILHOUETTE = {
  night: ['#59608f', '#3a3f63'],
  dusk: ['#a47f97', '#7d5a73'],
  day: ['#bccbef', '#94a9dc'],
} satisfies Record<RoomTime, [string, string]>;

const BUST =
  'M30 5C38.5 5 43 11 43 19.5C43 27 39.6 32.6 35.4 35.2C35.4 40 36.6 42.4 40.5 44C48.5 47.2 54.6 50.6 55.8 60.5C57 71 58 86 58 100L2 100C2 86 3 71 4.2 60.5C5.4 50.6 11.5 47.2 19.5 44C23.4 42.4 24.6 40 24.6 35.2C20.4 32.6 17 27 17 19.5C17 11 21.5 5 30 5Z';

/** A grey figure, shown while there is no picture of the companion. */
export function Silhouette({ height, time }: { height: number; time: RoomTime }) {
  const [top, bottom] = SILHOUETTE[time];
  const id = `silhouette-${time}`;
  return (
    <svg
      aria-hidden="true"
      width={height * 0.6}
      height={height}
      viewBox="0 0 60 100"
      preserveAspectRatio="none"
    >
      <defs>
        <linearGradient id={id} x1="0" y1="0" x2="0" y2="1">
          <stop offset="0" stopColor={top} />
          <stop offset="1" stopColor={bottom} />
        </linearGradient>
      </defs>
      <path d={BUST} fill={`url(#${id})`} opacity="0.9" />
    </svg>
  );
}
