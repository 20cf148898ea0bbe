import styles from './KezPixelMark.module.css';

interface KezPixelMarkProps {
  /** In pixels. */
  height?: number;
  color?: string;
  className?: string;
  'aria-label'?: string;
}

/** The program's name as a pixel drawing. */
export const KezPixelMark = ({
  height = 22,
  color = 'var(--accent)',
  className = '',
  'aria-label': label = 'Kez',
}: KezPixelMarkProps) => (
  <span
    role="img"
    aria-label={label}
    className={`${styles.mark} ${className}`}
    style={{ height, backgroundColor: color }}
  />
);
