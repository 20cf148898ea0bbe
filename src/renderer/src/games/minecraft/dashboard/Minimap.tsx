import { useEffect, useRef } from 'react';
import type { McSnapshot } from '#shared/minecraft/snapshot';
import { useT } from '../../../i18n/lang';
import styles from './Minimap.module.css';
import { mapPixels } from './mapPixels';

/** A map of the land around a companion, with her position and direction. */
export function Minimap({ map, yaw, pos, dimension }: McSnapshot) {
  const t = useT();
  return (
    <section className={styles.place} aria-label={t('Minimap')}>
      <div className={styles.map}>
        {map ? (
          <>
            <Land {...map} />
            <svg
              viewBox="0 0 10 10"
              style={{ rotate: `${Math.atan2(-Math.sin(yaw), Math.cos(yaw))}rad` }}
              aria-hidden="true"
            >
              <polygon points="5,0.5 9,9 5,6.6 1,9" />
            </svg>
          </>
        ) : (
          t('Surveying...')
        )}
      </div>
      <p>
        {[pos.x, pos.y, pos.z].map(Math.round).join(' ')} <span>{nameOf(dimension, t)}</span>
      </p>
    </section>
  );
}

function nameOf(dimension: string, t: ReturnType<typeof useT>): string {
  if (dimension.includes('nether')) return t('The Nether');
  return dimension.includes('end') ? t('The End') : t('Overworld');
}

function Land({ size, cells }: { size: number; cells: string }) {
  const t = useT();
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const pixels = mapPixels(size, cells);
    if (pixels) canvas.current?.getContext('2d')?.putImageData(new ImageData(pixels, size), 0, 0);
  }, [size, cells]);
  return (
    <canvas
      ref={canvas}
      width={size}
      height={size}
      role="img"
      aria-label={t('Minimap around the companion')}
    />
  );
}
