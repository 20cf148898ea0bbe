import { Skeleton } from '../components/Skeleton';
import { useT } from '../i18n/lang';
import styles from './ChatSkeleton.module.css';

const SKELETON_ROWS = [
  { width: '52%', isFirst: true },
  { width: '42%', isFirst: false },
  { width: '66%', isFirst: true },
  { width: '48%', isFirst: true },
  { width: '58%', isFirst: false },
  { width: '44%', isFirst: true },
];

/** A placeholder for the messages, visible only if loading takes a while. */
export function ChatSkeleton() {
  const t = useT();
  return (
    <div className={styles.skeleton} role="status" aria-label={t('Loading')}>
      {SKELETON_ROWS.map(({ width, isFirst }) => (
        <div key={width} className={styles.row} data-first={isFirst || undefined}>
          {isFirst && <Skeleton width={34} height={34} round />}
          {isFirst && <Skeleton width={64} height={12} />}
          <Skeleton width={width} height={12} />
        </div>
      ))}
    </div>
  );
}
