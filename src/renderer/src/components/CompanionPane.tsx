import type { CSSProperties, ReactNode } from 'react';
import type { Character } from '#shared/character';
import styles from './CompanionPane.module.css';
import { drawFace } from './pixelFace';
import { portraitSrc } from './portraitSrc';
import { useDominantColor } from './useDominantColor';

type CompanionPaneProps = ({ 'aria-label': string } | { 'aria-hidden': true }) & {
  /** Without a companion, the pane has no tint. */
  companion?: Pick<Character, 'id' | 'name' | 'portrait_image' | 'cloud_updated_at'>;
  className?: string;
  children: ReactNode;
};

/** The right side of a screen about a companion, tinted in the hue of her portrait. */
export function CompanionPane({ companion, className = '', ...rest }: CompanionPaneProps) {
  const color = useColorOf(companion);
  return (
    <aside
      {...rest}
      className={`${styles.side} ${className}`}
      data-tinted={color ? '' : undefined}
      style={{ '--hers': color } as CSSProperties}
    />
  );
}

/** Returns the portrait's dominant colour, or the background of a generated face. */
export function useColorOf(companion: CompanionPaneProps['companion']): string | null {
  const portrait = portraitSrc(companion?.portrait_image);
  const dominant = useDominantColor(portrait, companion?.cloud_updated_at ?? '');
  if (portrait || !companion) return dominant;
  return drawFace(companion.id + companion.name)[0]?.[0] ?? null;
}
