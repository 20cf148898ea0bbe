import { msg } from '#shared/i18n/message';
import { useShareLock } from '../call/screens/useShareLock';
import { Button } from '../components/Button';
import { ScreenShareIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import { useUiStore } from '../stores/uiStore';

/** Opens the dialog to share the screen with a companion. */
export function BackseatButton({ characterId }: { characterId: string }) {
  const t = useT();
  const lockReason = useShareLock(characterId, msg('End the {game} session to use Backseat'));
  return (
    <Button
      kind="quiet"
      icon={<ScreenShareIcon size={18} />}
      aria-label={t('Backseat')}
      data-tutorial="backseat-btn"
      aria-disabled={lockReason !== null}
      title={lockReason ?? undefined}
      onClick={() => useUiStore.getState().openModal({ kind: 'share-screen', characterId })}
    />
  );
}
