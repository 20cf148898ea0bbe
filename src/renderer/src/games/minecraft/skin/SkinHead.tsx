import { type CSSProperties, useState } from 'react';
import type { Character } from '#shared/character';
import { skinAddress } from '../pictures';
import styles from './SkinHead.module.css';

/** The face that a companion has in the game, with what she wears over it; nothing without a skin. */
export function SkinHead({ companion }: { companion: Character }) {
  // Where she has none, a namesake's would show.
  const address = companion.skin.source !== 'none' && skinAddress(companion);
  const [seen, setSeen] = useState<string | null>(null);
  if (!address) return null;
  return (
    <span
      className={styles.head}
      aria-hidden="true"
      hidden={seen !== address}
      style={{ '--skin': `url("${address}")` } as CSSProperties}
    >
      <img src={address} alt="" onLoad={() => setSeen(address)} />
    </span>
  );
}
