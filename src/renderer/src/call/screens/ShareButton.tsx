import { msg } from '#shared/i18n/message';
import { Button } from '../../components/Button';
import { ScreenShareIcon } from '../../components/icons';
import { useT } from '../../i18n/lang';
import { useSharing, watcherOf } from '../../stores/sharing';
import { useUiStore } from '../../stores/uiStore';
import { useVoiceStore } from '../controller/voiceStore';
import { useShareLock } from './useShareLock';

/** Starts or stops sharing the screen with the companion on the call. */
export function ShareButton({ size }: { size: number }) {
  const t = useT();
  const characterId = useVoiceStore(({ participants }) => participants[0]) ?? '';
  const lockReason = useShareLock(characterId, msg('End the {game} session to share your screen'));
  const isSharing = useSharing((state) => watcherOf(state) !== null);
  const disabledReason =
    lockReason ?? (characterId ? null : t('Start a voice call to share your screen'));
  const icon = <ScreenShareIcon size={size} />;
  if (isSharing) {
    return (
      <Button
        kind="soft"
        icon={icon}
        aria-label={t('Stop sharing')}
        onClick={() => useSharing.getState().stop('user_stop')}
      />
    );
  }
  return (
    <Button
      kind="quiet"
      icon={icon}
      aria-label={t('Share screen')}
      aria-disabled={disabledReason !== null}
      title={disabledReason ?? undefined}
      onClick={() => useUiStore.getState().openModal({ kind: 'share-screen', characterId })}
    />
  );
}
