import { type CSSProperties, useState } from 'react';
import type { BackseatGameInfo } from '#shared/backseat/games';
import { ScreenReaderText } from '../../components/ScreenReaderText';
import { useT } from '../../i18n/lang';
import styles from './GameCard.module.css';
import { cleanGameTitle, compactCount, hueOf } from './gameTitle';

interface GameCardProps {
  game: BackseatGameInfo;
  /** Its position in the list, which delays its entrance. */
  index: number;
  state: 'idle' | 'picked' | 'dimmed';
  onPick: () => void;
}

/** A card for one of the game's worlds. */
export function GameCard({ game, index, state, onPick }: GameCardProps) {
  const t = useT();
  const title = cleanGameTitle(game.name);
  const count = game.playing ? compactCount(game.playing) : null;
  return (
    <button
      type="button"
      className={styles.card}
      disabled={state !== 'idle'}
      data-state={state}
      data-tip={title === game.name ? undefined : game.name}
      style={{ '--delay': `${Math.min(index, 11) * 35}ms` } as CSSProperties}
      onClick={onPick}
    >
      <span className={styles.picture} aria-hidden="true">
        <Art game={game} title={title} />
        {count && <span className={styles.count}>{count}</span>}
      </span>
      <span className={styles.name}>
        {title}
        {count && <ScreenReaderText>{t('{count} playing', { count })}</ScreenReaderText>}
      </span>
    </button>
  );
}

function Art({ game, title }: { game: BackseatGameInfo; title: string }) {
  const [failed, setFailed] = useState<readonly string[]>([]);
  const [src] = [game.thumbnailUrl, game.iconUrl].filter((url) => url && !failed.includes(url));
  if (!src) {
    const [letter = '?'] = /[\p{L}\p{N}]/u.exec(title) ?? [];
    return (
      <span className={styles.letter} style={{ '--hue': hueOf(game.name) } as CSSProperties}>
        {letter.toUpperCase()}
      </span>
    );
  }
  const isIcon = src !== game.thumbnailUrl;
  return (
    <>
      {isIcon && <img src={src} className={styles.blurred} alt="" />}
      <img
        src={src}
        alt=""
        loading="lazy"
        data-icon={isIcon || undefined}
        onError={() => setFailed([...failed, src])}
      />
    </>
  );
}
