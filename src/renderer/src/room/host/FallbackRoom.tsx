import { type ReactNode, useEffect, useState } from 'react';
import type { AvatarSlot } from '../canvas/props';
import styles from './FallbackRoom.module.css';

/** Where she stands while there is no furniture to be had. */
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
    const follow = () => setHeight(innerHeight);
    addEventListener('resize', follow);
    return () => removeEventListener('resize', follow);
  }, []);
  useEffect(onReady, [onReady]);
  return (
    <div className={styles.room} data-theme="midnight">
      {children({ height: 0.7 * height, time: 'night', fps })}
    </div>
  );
}
