import { useState } from 'react';
import { gameName } from '#shared/games/catalogue';
import type { Message } from '#shared/i18n/message';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { useT } from '../i18n/lang';
import type { Play } from '../stores/playing';
import { CompanionFace } from './CompanionFace';

interface SwitchGamesProps {
  characterId: string;
  /** The current game. */
  play: Play;
  /** The name of the next game. */
  to: Message;
  start: () => void;
  onClose: () => void;
}

/** Asks whether the current game may end, because a companion plays one game at a time. */
export default function SwitchGames({ characterId, play, to, start, onClose }: SwitchGamesProps) {
  const t = useT();
  const [isEnding, setEnding] = useState(false);
  async function change() {
    setEnding(true);
    await play.end();
    onClose();
    start();
  }
  return (
    <ConfirmDialog
      title={t('Switch games')}
      face={<CompanionFace characterId={characterId} />}
      width={400}
      scrimClose
      confirm={isEnding ? t('Ending…') : t('End and start')}
      busy={isEnding}
      onConfirm={change}
      onCancel={onClose}
    >
      {t('{from} is still running. End it and start {to}?', {
        from: t(gameName(play.game)),
        to: t(to),
      })}
    </ConfirmDialog>
  );
}
