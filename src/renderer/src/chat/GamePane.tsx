import { type CSSProperties, useRef, useState } from 'react';
import { gameName } from '#shared/games/catalogue';
import { PullEdge } from '../components/PullEdge';
import { ScreenReaderText } from '../components/ScreenReaderText';
import { useConnectingLabel } from '../games/connecting';
import { useT } from '../i18n/lang';
import { useGameStatus } from '../stores/companions';
import type { Play } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { useChat } from './chatStore';
import styles from './GamePane.module.css';
import { GameSurface } from './GameSurface';
import {
  DEFAULT_GAME_LAYOUT,
  type GameLayout,
  readGameLayout,
  splitAt,
  writeGameLayout,
} from './gameLayout';
import type { Pane } from './panes';

/** Returns how a game and the chat share the window. All companions have the same layout. */
export function useGameLayout() {
  const [layout, setLayout] = useState(readGameLayout);
  const isFull = useUiStore((state) => state.isGameFull);
  const change = (next: GameLayout) => {
    setLayout(next);
    writeGameLayout(next);
  };
  return { layout, change, isFull, isChatHidden: isFull || layout.expanded };
}

interface GamePaneProps {
  play: Play;
  pane: Pane;
  shared: ReturnType<typeof useGameLayout>;
  /** The companion has written since the chat was hidden. */
  unread: boolean;
}

/** A game above the chat, and the edge that resizes it. */
export function GamePane({ play, pane, shared, unread }: GamePaneProps) {
  const t = useT();
  const paneRef = useRef<HTMLDivElement>(null);
  const isWriting = useChat(play.characterId, (chat) => chat.doing !== null);
  const { layout, change, isFull, isChatHidden } = shared;
  const connectingLabel = useConnectingLabel(useGameStatus(play.characterId));
  const Dashboard = play.stage === 'on' ? pane.dashboard : undefined;
  const Panel = Dashboard ?? pane.panel;
  const name = t(pane.name ?? gameName(play.game));

  function toggleChat() {
    useUiStore.setState({ isGameFull: false });
    change({ ...layout, expanded: isFull ? false : !layout.expanded });
  }
  function resizeTo(height: number) {
    const total = paneRef.current?.parentElement?.clientHeight;
    if (total) change(splitAt(height, total));
  }
  return (
    <>
      <ScreenReaderText aria-live="polite">
        {connectingLabel ?? (Dashboard ? t('In your world') : '')}
      </ScreenReaderText>
      <div
        ref={paneRef}
        className={styles.pane}
        data-expanded={isChatHidden || undefined}
        data-fits={(Dashboard && layout.split === null) || undefined}
        style={
          layout.split === null ? undefined : ({ '--split': `${layout.split}%` } as CSSProperties)
        }
      >
        <GameSurface
          play={play}
          label={Dashboard ? t('{game} dashboard', { game: name }) : name}
          chat={{ isHidden: isChatHidden, unread, onToggle: toggleChat }}
        >
          <Panel characterId={play.characterId} isWriting={isWriting} isChatHidden={isChatHidden} />
        </GameSurface>
      </div>
      {!isFull && (
        <PullEdge
          aria-label={t('Resize game area')}
          grows="down"
          value={layout.split ?? 50}
          height={() => paneRef.current?.offsetHeight ?? 0}
          onPull={resizeTo}
          onReset={() => change(DEFAULT_GAME_LAYOUT)}
        />
      )}
    </>
  );
}
