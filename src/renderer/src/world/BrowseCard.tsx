import { useRef } from 'react';
import type { BrowseEntry } from '#shared/browse';
import { IdTag } from '../components/IdTag';
import { PixelPortrait } from '../components/PixelPortrait';
import { useT } from '../i18n/lang';
import { wayTo } from '../stores/uiStore';
import styles from './BrowseCard.module.css';
import { fetchAhead } from './fetchAhead';
import { countPicture } from './pictureCounts';
import { useDwell } from './useDwell';
import { creatorOf } from './worldEntries';

interface BrowseCardProps {
  entry: BrowseEntry;
  /** Shows a placeholder until the other first cards are ready too. */
  isWaiting: boolean;
  onPicture: () => void;
}

/** A companion whom the user can invite. A click opens her page. */
export function BrowseCard({ entry, isWaiting, onPicture }: BrowseCardProps) {
  const t = useT();
  const { id, name, publicId, thumbUrl, portraitUrl } = entry;
  const counted = useRef(!thumbUrl);
  const count = (what: 'thumb_loads' | 'thumb_fallbacks') => {
    if (!counted.current) countPicture(what);
    counted.current = true;
  };
  const dwell = useDwell(() => void fetchAhead(entry));
  return (
    <li className={styles.card} data-waits={isWaiting ? '' : undefined}>
      <button
        type="button"
        className={styles.open}
        aria-label={t('Open {name}', { name })}
        {...wayTo({ kind: 'character', characterId: id, from: 'world' })}
        {...dwell}
      />
      <PixelPortrait
        aria-hidden
        seed={id + name}
        portraitImage={thumbUrl ?? portraitUrl}
        fallbackImage={portraitUrl}
        className={styles.picture}
        onFallback={() => count('thumb_fallbacks')}
        onImageSettled={() => {
          count('thumb_loads');
          onPicture();
        }}
      />
      <p className={styles.name}>
        <b>{name}</b> {publicId && <IdTag id={publicId} />}
      </p>
      <p className={styles.creator}>{t('by {name}', { name: creatorOf(entry) })}</p>
    </li>
  );
}

/** A placeholder for a card that is loading. */
export const BrowseSkeleton = () => (
  <li className={styles.card} data-waits="" aria-hidden="true">
    <div className={styles.picture} />
    <p className={styles.name} />
    <p className={styles.creator} />
  </li>
);
