import { GAME_NAMES, type GameId } from '#shared/games/names';
import type { BotStatus } from '#shared/ipc/games/bots';
import { Button } from '../components/Button';
import { StatusLine } from '../components/StatusLine';
import { useT } from '../i18n/lang';
import { useDataStore } from '../stores/dataStore';
import { PackCard } from './PackCard';
import styles from './Panels.module.css';
import { summon } from './summon';
import { useHerTrouble } from './trouble';
import { useWorld } from './worlds';

interface PanelProps {
  characterId: string;
  game: GameId;
}

/** Where a companion is called into a game that has no panel of its own. */
export function LaunchPanel({ characterId, game }: PanelProps) {
  const t = useT();
  const isOpen = useWorld(game)?.kind === 'open';
  const connecting = useConnectingLabel(useDataStore(({ summons }) => summons[characterId]));
  const trouble = useHerTrouble(characterId, { isWorldOpen: isOpen });
  return (
    <div className={styles.launch}>
      <h2>{t(GAME_NAMES[game])}</h2>
      <PackCard game={game} />
      <Button
        size="lg"
        aria-disabled={connecting !== null}
        onClick={() => summon(characterId, game)}
      >
        {connecting ?? t('Play')}
      </Button>
      {trouble ? (
        <StatusLine state="failed">{trouble}</StatusLine>
      ) : (
        <StatusLine state={isOpen ? 'good' : 'off'}>
          {isOpen
            ? t('Your world is open. Press Play to bring your companion in.')
            : t('Open your world in {game} first, then press Play.', { game: t(GAME_NAMES[game]) })}
        </StatusLine>
      )}
    </div>
  );
}

/** How far she is on her way into a game; null unless she is on it. */
export function useConnectingLabel(status?: BotStatus): string | null {
  const t = useT();
  if (status?.kind !== 'connecting') return null;
  return status.stage === 'joining' ? t('Joining your world...') : t('Starting companion...');
}
