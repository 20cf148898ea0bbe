/*
 * Shows the companion's own activity first, then a smaller entry for each other companion online
 * in the same game, with a button that leads to her chat. The caller supplies her activity, while
 * those of the others come from `useGameCompanions`. Both pass through `companionActivityText`,
 * where a pause outranks the activity.
 */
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
  /** The activity reported by her bot; `null` until then. */
  activity: string | null;
}

/** The activities of a companion and of the others in the same game. */
export function StatusStrip({ characterId, game, activity }: StatusStripProps) {
  const t = useT();
  // Has no fallback, because the title becomes "Status" when the name is missing. It also does so
  // when she is alone, as there is nobody to tell her from.
  const name = useCompanion(characterId)?.name;
  const paused = useGameStatus(characterId)?.paused ?? false;
  // Also makes the bots of the others report while the strip is mounted.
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
        const peerName = peer.name ?? t('Companion');
        const label = t("Open {name}'s chat", { name: peerName });
        return (
          <div key={peer.id} className={styles.who}>
            <button
              type="button"
              aria-label={label}
              data-tip={label}
              {...wayTo({ kind: 'chat', characterId: peer.id })}
            />
            <CompanionFace characterId={peer.id} size={34} />
            <Doing title={peerName}>{companionActivityText(peer, t('Paused'))}</Doing>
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
