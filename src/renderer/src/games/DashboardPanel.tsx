import { GAME_NAMES, type GameId } from '#shared/games/names';
import { StatusLine } from '../components/StatusLine';
import { useT } from '../i18n/lang';
import { Controls } from './dashboard/Controls';
import { useSnapshot } from './dashboard/dashboards';
import { StatusStrip } from './dashboard/StatusStrip';
import styles from './Panels.module.css';
import { useHerTrouble } from './trouble';

interface PanelProps {
  characterId: string;
  game: GameId;
}

/** What a companion does in a game that has no dashboard of its own. */
export function DashboardPanel({ characterId, game }: PanelProps) {
  const t = useT();
  const activity = useSnapshot(characterId)?.activity.trim() || t('Playing');
  const trouble = useHerTrouble(characterId);
  return (
    <div className={styles.dashboard}>
      <h2>{t(GAME_NAMES[game])}</h2>
      <StatusStrip characterId={characterId} game={game} activity={activity} />
      {trouble && <StatusLine state="failed">{trouble}</StatusLine>}
      <Controls characterId={characterId} game={game} />
    </div>
  );
}
