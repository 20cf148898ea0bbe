import type { Character } from '#shared/character';
import type { ChatPreview } from '#shared/chatMessage';
import type { BotStatus } from '#shared/ipc/games/bots';
import { t } from '../i18n/lang';
import { lastMet } from '../stores/party';
import styles from './Presence.module.css';

const ONLINE_WINDOW_MS = 30 * 60_000;

type PresenceCategory = 'in-game' | 'connecting' | 'new' | 'online' | 'idle';

export interface PresenceOf {
  category: PresenceCategory;
  label: string;
}

/** Returns whether a companion is in a game, online or idle. */
export function presenceOf(
  character: Pick<Character, 'last_launched' | 'last_chatted' | 'created'>,
  summon?: Pick<BotStatus, 'kind' | 'stage'>,
  now = Date.now(),
): PresenceOf {
  if (summon?.kind === 'online') return { category: 'in-game', label: t('In your world') };
  if (summon?.kind === 'connecting') {
    const label = summon.stage ? t('Connecting…') : t('Reconnecting…');
    return { category: 'connecting', label };
  }
  const lastMetAt = lastMet(character);
  if (!lastMetAt) return { category: 'new', label: t('New') };
  return now - Date.parse(lastMetAt) <= ONLINE_WINDOW_MS
    ? { category: 'online', label: t('Online') }
    : { category: 'idle', label: t('Idle') };
}

/** Fills in `last_chatted` from the chat if the companion's record lacks it. */
export function withPreview(companion: Character, preview?: ChatPreview): Character {
  if (!preview || companion.last_chatted || companion.last_launched) return companion;
  return { ...companion, last_chatted: new Date(preview.ts).toISOString() };
}

/** A companion's status with a coloured dot. */
export function Presence({ category, label, className = '' }: PresenceOf & { className?: string }) {
  return (
    <span className={`${styles.presence} ${className}`} data-category={category}>
      {label}
    </span>
  );
}
