/*
 * Lays out a companion's dashboard around whatever the game passes as children. Until her first
 * snapshot arrives, a waiting line takes the place of the activity strip and the controls are left
 * out. Trouble is shown in both cases.
 */
import type { ReactNode } from 'react';
import type { GameId } from '#shared/games/names';
import { StatusLine } from '../../components/StatusLine';
import { useT } from '../../i18n/lang';
import { useCompanion } from '../../stores/companions';
import { useCompanionTrouble } from '../trouble';
import { Controls } from './Controls';
import styles from './Dashboard.module.css';
import { useDashboards, useSnapshot } from './dashboards';
import { activityOf } from './doing';
import { StatusStrip } from './StatusStrip';

interface DashboardProps {
  characterId: string;
  game: GameId;
  title: ReactNode;
  /** Sets the game's background. */
  className?: string;
  /** The companion's data in this game. */
  children?: ReactNode;
}

/** A companion's activity in a game, and the controls for her. */
export function Dashboard({
  characterId,
  game,
  title,
  className = '',
  children,
  ...rest
}: DashboardProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name ?? t('Companion');
  // This call does more than read: it makes her bot report while the dashboard is mounted. Without
  // it, the dashboard could wait for a snapshot that nobody requested.
  const isKnown = useSnapshot(characterId) !== undefined;
  // The selector yields a text, so pushes that don't change the wording cause no render here. It
  // is `null` exactly while there is no snapshot.
  const activity = useDashboards((dashboards) => activityOf(characterId, dashboards));
  const trouble = useCompanionTrouble(characterId);
  return (
    <div {...rest} className={`${styles.dashboard} ${className}`}>
      <div className={styles.words}>
        <div className={styles.doing}>
          <h2>{title}</h2>
          {isKnown ? (
            <StatusStrip characterId={characterId} game={game} activity={activity} />
          ) : (
            <StatusLine state="working">{t('Waiting for {name}...', { name })}</StatusLine>
          )}
          {trouble && <StatusLine state="failed">{trouble}</StatusLine>}
        </div>
        {isKnown && <Controls characterId={characterId} game={game} />}
      </div>
      {children}
    </div>
  );
}
