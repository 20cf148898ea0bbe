import { useEffect, useState } from 'react';
import { GAME_NAMES, type GameId } from '#shared/games/names';
import { StatusLine } from '../components/StatusLine';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useDataStore } from '../stores/dataStore';
import styles from './Panels.module.css';
import { useTrouble } from './trouble';

interface PanelProps {
  characterId: string;
  game: GameId;
}

/** What a companion does in a game that has no dashboard of its own. */
export function DashboardPanel({ characterId, game }: PanelProps) {
  const t = useT();
  const activity = useActivity(characterId);
  const trouble = useTrouble(useDataStore(({ summons }) => summons[characterId]));
  return (
    <div className={styles.dashboard}>
      <h2>{t(GAME_NAMES[game])}</h2>
      <p>{activity ? activity.charAt(0).toUpperCase() + activity.slice(1) : t('Playing')}</p>
      {trouble && <StatusLine state="failed">{trouble}</StatusLine>}
    </div>
  );
}

function useActivity(characterId: string): string {
  const [activity, setActivity] = useState('');
  useEffect(
    () =>
      kez.onGameDashboardSnapshot((snapshot) => {
        if (snapshot.characterId === characterId) setActivity(snapshot.activity.trim());
      }),
    [characterId],
  );
  return activity;
}
