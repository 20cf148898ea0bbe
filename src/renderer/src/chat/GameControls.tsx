import { useState } from 'react';
import { useVoiceStore } from '../call/controller/voiceStore';
import { CallControls } from '../call/screens/CallControls';
import { CallerFace } from '../call/screens/CallerFace';
import { useCallers, useIsInCall } from '../call/screens/callers';
import { openCall } from '../call/screens/openCall';
import { Button } from '../components/Button';
import { ConfirmDialog } from '../components/ConfirmDialog';
import { FloatBar } from '../components/FloatBar';
import {
  ChevronIcon,
  CloseIcon,
  ExitFullscreenIcon,
  FullscreenIcon,
  PhoneIcon,
} from '../components/icons';
import { useT } from '../i18n/lang';
import { isGoingOn, type Play } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import styles from './GameControls.module.css';

/** The chat below a game, which the game can cover. */
export interface HiddenChat {
  isHidden: boolean;
  /** The companion has written since the chat was hidden. */
  unread: boolean;
  onToggle: () => void;
}

interface GameControlsProps {
  play: Play;
  /** Missing for games with a screen of their own. */
  chat?: HiddenChat;
}

/** The controls at the lower edge of every game: chat, fullscreen, call and end. */
export function GameControls({ play, chat }: GameControlsProps) {
  const t = useT();
  const isFull = useUiStore((state) => state.isGameFull);
  const isInCall = useIsInCall();
  return (
    <div className={styles.row}>
      <FloatBar size="md" aria-label={t('Window')}>
        {chat && <ChatToggle {...chat} />}
        <Button
          kind="quiet"
          icon={isFull ? <ExitFullscreenIcon /> : <FullscreenIcon />}
          aria-label={isFull ? t('Exit fullscreen') : t('Enter fullscreen')}
          onClick={() => useUiStore.setState({ isGameFull: !isFull })}
        />
      </FloatBar>
      {(isInCall || isFull) && (
        <FloatBar size="md" aria-label={t('Voice call')}>
          {isInCall ? (
            <OnCall />
          ) : (
            <Button
              kind="quiet"
              icon={<PhoneIcon size={16} />}
              aria-label={t('Voice call')}
              onClick={() => openCall(play.characterId)}
            />
          )}
        </FloatBar>
      )}
      <EndGame play={play} />
    </div>
  );
}

function ChatToggle({ isHidden, unread, onToggle }: HiddenChat) {
  const t = useT();
  const name = !isHidden ? t('Hide chat') : unread ? t('Show chat, new messages') : t('Show chat');
  return (
    <Button
      kind="quiet"
      className={unread ? styles.unread : ''}
      icon={<ChevronIcon dir={isHidden ? 'up' : 'down'} />}
      aria-label={name}
      onClick={onToggle}
    />
  );
}

function OnCall() {
  const t = useT();
  const participants = useVoiceStore((state) => state.participants);
  const speakingId = useVoiceStore((state) => state.speakingId);
  const callers = useCallers(participants);
  const [first] = participants;
  const openCallScreen = () => {
    if (first) useUiStore.getState().navigate({ kind: 'voice-call', characterId: first });
  };
  return (
    <>
      {callers.map((caller) => (
        <Button
          key={caller.id}
          kind="quiet"
          icon={
            <CallerFace
              caller={caller}
              size={28}
              mood={speakingId === caller.id ? 'speaking' : 'still'}
            />
          }
          aria-label={t('Return to call with {name}', { name: caller.name })}
          onClick={openCallScreen}
        />
      ))}
      <hr />
      <CallControls size="sm" />
    </>
  );
}

function EndGame({ play }: { play: Play }) {
  const t = useT();
  const [isConfirming, setConfirming] = useState(false);
  const isRunning = isGoingOn(play);
  const name = isRunning ? t('End game') : t('Close');
  return (
    <FloatBar size="md" aria-label={name}>
      <Button
        kind="quiet"
        icon={<CloseIcon size={16} />}
        aria-label={name}
        onClick={() => (isRunning ? setConfirming(true) : play.end())}
      />
      {isConfirming && (
        <ConfirmDialog
          danger
          scrimClose
          title={t('End game')}
          confirm={t('End game')}
          onCancel={() => setConfirming(false)}
          onConfirm={() => {
            setConfirming(false);
            play.end();
          }}
        >
          {t('This will end the game.')}
        </ConfirmDialog>
      )}
    </FloatBar>
  );
}
