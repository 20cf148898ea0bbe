import { hasErrorCopy } from '../errors/errorCopy';
import { useT } from '../i18n/lang';
import { usePreferences } from '../stores/preferences';
import { CompanionDialog } from './CompanionDialog';
import styles from './GameDialogs.module.css';
import type { EndedGame } from './GameErrorDialog';
import { summon } from './summon';
import { useTrouble } from './trouble';

/**
 * Reports that a companion has left a game unexpectedly, with the reason if the user can fix it.
 */
export default function CrashDialog(ended: EndedGame) {
  const t = useT();
  const { characterId, game, error, onClose } = ended;
  const sendsNothing = usePreferences((preferences) => preferences.analytics_opt_out);
  const trouble = useTrouble(ended);
  const isCrash = error === 'BOT_CRASH' || !hasErrorCopy(error);
  return (
    <CompanionDialog
      title={t('Connection lost')}
      characterId={characterId}
      news={t('Something went wrong and {name} disconnected. Sorry about that.')}
      cancel={t('Close')}
      confirm={t('Summon again')}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        void summon(characterId, game);
      }}
    >
      <p className={styles.hint}>
        {!isCrash
          ? trouble
          : sendsNothing
            ? t(
                'Crash reports are turned off, so nothing was sent. You can turn them on in Settings to help us fix issues like this.',
              )
            : t(
                'A crash report was sent automatically and we will work on a fix. You can turn off crash reports in Settings.',
              )}
      </p>
    </CompanionDialog>
  );
}
