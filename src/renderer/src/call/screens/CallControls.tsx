import { canWatch } from '#shared/games/catalogue';
import { Button } from '../../components/Button';
import {
  HeadphonesIcon,
  HeadphonesOffIcon,
  MicIcon,
  MicOffIcon,
  MountainIcon,
  PhoneOffIcon,
  StopIcon,
} from '../../components/icons';
import { KEYS } from '../../components/keys';
import { useT } from '../../i18n/lang';
import { endCall, interrupt, setDeafened, setMuted, useVoiceStore } from '../controller/voiceStore';
import styles from './CallControls.module.css';
import { ShareButton } from './ShareButton';

interface CallControlsProps {
  size?: 'sm' | 'lg';
  /** A scene or a portrait fills the window. */
  backdrop?: boolean;
  onToggleBackdrop?: () => void;
}

/** The buttons of a call, for a `FloatBar`. */
export function CallControls({
  size = 'lg',
  backdrop = false,
  onToggleBackdrop,
}: CallControlsProps) {
  const t = useT();
  const muted = useVoiceStore((state) => state.muted);
  const deafened = useVoiceStore((state) => state.deafened);
  const isLive = useVoiceStore(({ status }) => status === 'live');
  const icon = { size: size === 'lg' ? 22 : 16 };
  return (
    <>
      <Button
        kind={muted ? 'ink' : 'quiet'}
        icon={muted ? <MicOffIcon {...icon} /> : <MicIcon {...icon} />}
        aria-label={muted ? t('Unmute') : t('Mute')}
        aria-keyshortcuts={KEYS.mute}
        // The focus starts and returns here on the call's own screen.
        data-focus-home={size === 'lg' ? '' : undefined}
        onClick={() => setMuted(!muted)}
      />
      <Button
        kind={deafened ? 'ink' : 'quiet'}
        icon={deafened ? <HeadphonesOffIcon {...icon} /> : <HeadphonesIcon {...icon} />}
        aria-label={deafened ? t('Undeafen') : t('Deafen')}
        onClick={() => setDeafened(!deafened)}
      />
      <Button
        kind="quiet"
        // Always present, so that no other button moves when the call connects.
        className={styles.interrupt}
        disabled={!isLive}
        icon={<StopIcon size={icon.size * 0.6} />}
        aria-label={t('Interrupt')}
        onClick={interrupt}
      />
      {onToggleBackdrop && (
        <Button
          kind={backdrop ? 'soft' : 'quiet'}
          icon={<MountainIcon {...icon} />}
          aria-label={backdrop ? t('Show the call view') : t('Show the scene')}
          onClick={onToggleBackdrop}
        />
      )}
      {canWatch() && <ShareButton size={icon.size} />}
      <hr />
      <Button
        kind="dangerSoft"
        className={styles.leave}
        icon={<PhoneOffIcon size={size === 'lg' ? 24 : 17} />}
        aria-label={t('Leave call')}
        onClick={() => endCall('user_hangup')}
      />
    </>
  );
}
