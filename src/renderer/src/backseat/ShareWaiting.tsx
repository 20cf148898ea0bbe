import { backseatGame } from '#shared/backseat/games';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../components/Button';
import { StatusLine } from '../components/StatusLine';
import { CompanionFace } from '../games/CompanionFace';
import { TypedText } from '../guide/TypedText';
import { useTypewriter } from '../guide/useTypewriter';
import { useT } from '../i18n/lang';
import { type AwaitedWindow, useSharing } from '../stores/sharing';
import { useUiStore } from '../stores/uiStore';
import styles from './ShareWaiting.module.css';
import { awaitWindow } from './share';

const lineOf = ({ stalled, resumed }: AwaitedWindow): Message => {
  if (stalled) return msg("Hmm, I couldn't start watching.");
  return resumed ? msg("Hop back in, I'm still here.") : msg("Hop in, I'll be watching!");
};

/** Shown while a companion waits for the window of the user's game. */
export function ShareWaiting({ awaited }: { awaited: AwaitedWindow }) {
  const { characterId, game, stalled } = awaited;
  const t = useT();
  const error = useSharing((state) => state.error);
  const line = t(lineOf(awaited));
  const typed = useTypewriter(line);
  function shareSomethingElse() {
    useSharing.getState().stop('watch_stopped');
    useUiStore.getState().openModal({ kind: 'share-screen', characterId, game, manual: true });
  }
  return (
    <div className={styles.card}>
      <CompanionFace characterId={characterId} size={96} />
      <p className={styles.line} role="status">
        <TypedText text={line} typed={typed} />
      </p>
      {stalled ? (
        <StatusLine state="failed">{error ?? t('Could not start sharing.')}</StatusLine>
      ) : (
        <StatusLine state="working">
          {t('Waiting for {game}', { game: backseatGame(game.gameId)?.name ?? t('your game') })}
        </StatusLine>
      )}
      <div className={styles.ways}>
        {stalled && (
          <Button onClick={() => awaitWindow(characterId, game)}>{t('Try again')}</Button>
        )}
        <Button kind="soft" onClick={shareSomethingElse}>
          {t('Share something else')}
        </Button>
      </div>
    </div>
  );
}
