import type { CSSProperties } from 'react';
import type { Character } from '#shared/character';
import { effectiveMcUsername } from '#shared/playerNames';
import { mcSkinUrl, useSkinServer } from '../skinServer';
import styles from './SkinHead.module.css';

/** Where a companion's skin is; the address changes with the skin. */
export const skinAddress = (
  server: string,
  { skin, ...companion }: Pick<Character, 'skin' | 'name' | 'username'>,
): string =>
  `${mcSkinUrl(server, effectiveMcUsername(companion))}?sha=${skin.png_sha256 ?? 'none'}`;

/** The face that a companion has in the game, with what she wears over it. */
export function SkinHead({ companion }: { companion: Character }) {
  const server = useSkinServer();
  if (!server) return null;
  return (
    <span
      className={styles.head}
      aria-hidden="true"
      style={{ '--skin': `url("${skinAddress(server, companion)}")` } as CSSProperties}
    />
  );
}
