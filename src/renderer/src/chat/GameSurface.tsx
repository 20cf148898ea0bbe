import { type PointerEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useVoiceStore } from '../call/controller/voiceStore';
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
  const [isNear, setNear] = useState(false);
  const isCalling = useVoiceStore(({ status }) => status === 'connecting');
  const surface = useRef<HTMLElement>(null);
  useArrival(surface);
  useEffect(() => () => useUiStore.setState({ isGameFull: false }), []);

  function onPointerMove({ currentTarget, clientY }: PointerEvent) {
    setNear(currentTarget.getBoundingClientRect().bottom - clientY <= NEAR_PX);
  }
  return (
    <section
      ref={surface}
      className={styles.surface}
      aria-label={label}
      tabIndex={-1}
      data-tone={play.game}
      onPointerMove={onPointerMove}
      onPointerLeave={() => setNear(false)}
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
