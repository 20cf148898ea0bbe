import styles from './Skeleton.module.css';

/** A placeholder for content that is loading, in its final size. */
export function Skeleton({
  width = '100%',
  height = 12,
  round = false,
}: {
  width?: number | string;
  height?: number | string;
  round?: boolean;
}) {
  return (
    <span
      aria-hidden="true"
      className={styles.skeleton}
      style={{ width, height, borderRadius: round ? '50%' : undefined }}
    />
  );
}
