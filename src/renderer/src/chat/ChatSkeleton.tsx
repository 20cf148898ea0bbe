import { Skeleton } from '../components/Skeleton';
import { useT } from '../i18n/lang';
import styles from './ChatSkeleton.module.css';

const SKELETON_ROWS = [
  { width: '52%', leads: true },
  { width: '42%', leads: false },
  { width: '66%', leads: true },
  { width: '48%', leads: true },
  { width: '58%', leads: false },
  { width: '44%', leads: true },
];

/** A placeholder for the messages, visible only if loading takes a while. */
export function ChatSkeleton() {
  const t = useT();
  return (
    <div className={styles.skeleton} role="status" aria-label={t('Loading')}>
      {SKELETON_ROWS.map(({ width, leads }) => (
        <div key={width} className={styles.row} data-leads={leads || undefined}>
          {leads && <Skeleton width={34} height={34} round />}
          {leads && <Skeleton width={64} height={12} />}
          <Skeleton width={width} height={12} />
        </div>
      ))}
    </div>
  );
}
