import type { ReactNode } from 'react';
import type { GameId } from '#shared/games/names';
import { useT } from '../../i18n/lang';
import { useCompanion, useGameStatus } from '../../stores/companions';
import { wayTo } from '../../stores/uiStore';
import { CompanionFace } from '../CompanionFace';
import { companionActivityText, useGameCompanions } from './company';
import styles from './Dashboard.module.css';

interface StatusStripProps {
  characterId: string;
  game: GameId;
  /** As her bot tells it; null until it does. */
  activity: string | null;
}

/** What a companion does in a game, and what the others do who are there with her. */
export function StatusStrip({ characterId, game, activity }: StatusStripProps) {
  const t = useT();
  const name = useCompanion(characterId)?.name;
  const paused = useGameStatus(characterId)?.paused ?? false;
  const peers = useGameCompanions(characterId, game);
  return (
    <div className={styles.strip}>
      <section className={styles.who} aria-label={t('Status')}>
        <CompanionFace characterId={characterId} size={44} />
        <Doing title={(peers.length > 0 && name) || t('Status')}>
          <span role="status">{companionActivityText({ activity, paused }, t('Paused'))}</span>
        </Doing>
      </section>
      {peers.map((peer) => {
        const called = peer.name ?? t('Companion');
        const way = t("Open {name}'s chat", { name: called });
        return (
          <div key={peer.id} className={styles.who}>
            <button
              type="button"
              aria-label={way}
              data-tip={way}
              {...wayTo({ kind: 'chat', characterId: peer.id })}
            />
            <CompanionFace characterId={peer.id} size={34} />
            <Doing title={called}>{companionActivityText(peer, t('Paused'))}</Doing>
          </div>
        );
      })}
    </div>
  );
}

const Doing = ({ title, children }: { title: string; children: ReactNode }) => (
  <p>
    <small>{title}</small>
    {children}
  </p>
);
