import { type CSSProperties, useState } from 'react';
import type { Character } from '#shared/character';
import { skinAddress } from '../pictures';
import styles from './SkinHead.module.css';

/** The face of a companion's Minecraft skin with its outer layer; nothing without a skin. */
export function SkinHead({ companion }: { companion: Character }) {
  // Without a skin of her own, the address might show that of a companion with the same name.
  const address = companion.skin.source !== 'none' && skinAddress(companion);
  const [loadedAddress, setLoadedAddress] = useState<string | null>(null);
  if (!address) return null;
  return (
    <span
      className={styles.head}
      aria-hidden="true"
      hidden={loadedAddress !== address}
      style={{ '--skin': `url("${address}")` } as CSSProperties}
    >
      <img src={address} alt="" onLoad={() => setLoadedAddress(address)} />
    </span>
  );
}
