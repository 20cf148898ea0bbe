import { type ReactNode, useEffect, useRef } from 'react';
import { useVoiceStore } from '../call/controller/voiceStore';
import { useNearLowerEdge } from '../components/useNearLowerEdge';
import { useArrival } from '../games/arrival';
import { isGoingOn, type Play } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { GameControls, type HiddenChat } from './GameControls';
import styles from './GameSurface.module.css';

/** The controls appear while the pointer is this close to the lower edge. */
const NEAR_PX = 72;

interface GameSurfaceProps {
  play: Play;
  label: string;
  chat: HiddenChat;
  children: ReactNode;
}

/** A game's background, and its controls. During a game, these show only when they are needed. */
export function GameSurface({ play, label, chat, children }: GameSurfaceProps) {
  const [isNear, nearness] = useNearLowerEdge(NEAR_PX);
  const isCalling = useVoiceStore(({ status }) => status === 'connecting');
  const surface = useRef<HTMLElement>(null);
  useArrival(surface);
  useEffect(() => () => useUiStore.setState({ isGameFull: false }), []);

  return (
    <section
      ref={surface}
      className={styles.surface}
      aria-label={label}
      tabIndex={-1}
      data-tone={play.game}
      {...nearness}
    >
      <div className={styles.game}>{children}</div>
      <div
        className={styles.controls}
        data-shown={isNear || isCalling || chat.unread || !isGoingOn(play) || undefined}
      >
        <GameControls play={play} chat={chat} />
      </div>
    </section>
  );
}
