import { type PointerEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useVoiceStore } from '../call/controller/voiceStore';
import { useArrival } from '../games/arrival';
import type { Play } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { GameControls, type HiddenChat } from './GameControls';
import styles from './GameSurface.module.css';

/** How near to its lower edge the pointer calls up the controls. */
const NEAR_PX = 72;

interface GameSurfaceProps {
  play: Play;
  label: string;
  chat: HiddenChat;
  children: ReactNode;
}

/** The ground that a game stands on, and the controls that lie over it while somebody needs them. */
export function GameSurface({ play, label, chat, children }: GameSurfaceProps) {
  const [isNear, setNear] = useState(false);
  const isCalling = useVoiceStore(({ status }) => status === 'connecting');
  const surface = useRef<HTMLElement>(null);
  useArrival(surface);
  useEffect(() => () => useUiStore.setState({ isGameFull: false }), []);

  function follow({ currentTarget, clientY }: PointerEvent) {
    setNear(currentTarget.getBoundingClientRect().bottom - clientY <= NEAR_PX);
  }
  return (
    <section
      ref={surface}
      className={styles.surface}
      aria-label={label}
      tabIndex={-1}
      data-tone={play.game}
      onPointerMove={follow}
      onPointerLeave={() => setNear(false)}
    >
      <div className={styles.game}>{children}</div>
      <div className={styles.controls} data-shown={isNear || isCalling || chat.unread || undefined}>
        <GameControls play={play} chat={chat} />
      </div>
    </section>
  );
}
