import { type ReactNode, useEffect, useState } from 'react';
import type { AvatarSlot } from '../canvas/props';
import styles from './FallbackRoom.module.css';

/** A plain room for the companion while no room pack is available. */
export function FallbackRoom({
  fps,
  onReady,
  children,
}: {
  fps: number;
  onReady: () => void;
  children: (slot: Pick<AvatarSlot, 'height' | 'fps' | 'time'>) => ReactNode;
}) {
  const [height, setHeight] = useState(innerHeight);
  useEffect(() => {
    const update = () => setHeight(innerHeight);
    addEventListener('resize', update);
    return () => removeEventListener('resize', update);
  }, []);
  useEffect(onReady, [onReady]);
  return (
    <div className={styles.room} data-theme="midnight">
      {children({ height: 0.7 * height, time: 'night', fps })}
    </div>
  );
}
