import {
  type CSSProperties,
  type KeyboardEvent,
  type PointerEvent,
  type RefObject,
  useRef,
  useState,
} from 'react';
import { gameName } from '#shared/games/catalogue';
import { useT } from '../i18n/lang';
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

const KEY_STEP_PX = 24;

/** How the user wants a game and the chat to share the window, for all companions alike. */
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
  /** She wrote while the chat was hidden. */
  unread: boolean;
}

/** A game above the chat, and the edge between them. */
export function GamePane({ play, pane, shared, unread }: GamePaneProps) {
  const t = useT();
  const place = useRef<HTMLDivElement>(null);
  const isWriting = useChat(play.characterId, (chat) => chat.doing !== null);
  const { layout, change, isFull, isChatHidden } = shared;
  const Dashboard = play.stage === 'on' ? pane.dashboard : undefined;
  const Panel = Dashboard ?? pane.panel;
  const name = t(gameName(play.game));

  function toggleChat() {
    useUiStore.setState({ isGameFull: false });
    change({ ...layout, expanded: isFull ? false : !layout.expanded });
  }
  return (
    <>
      <div
        ref={place}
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
          <Panel characterId={play.characterId} isWriting={isWriting} />
        </GameSurface>
      </div>
      {!isFull && <Edge place={place} split={layout.split} onChange={change} />}
    </>
  );
}

interface EdgeProps {
  /** What it makes higher or lower. */
  place: RefObject<HTMLDivElement | null>;
  split: number | null;
  onChange: (layout: GameLayout) => void;
}

function Edge({ place, split, onChange }: EdgeProps) {
  const t = useT();
  const from = useRef<{ y: number; height: number }>(undefined);
  const heightOf = () => place.current?.offsetHeight ?? 0;
  const pullTo = (height: number) => {
    const total = place.current?.parentElement?.clientHeight;
    if (total) onChange(splitAt(height, total));
  };
  function onPointerDown({ currentTarget, pointerId, clientY }: PointerEvent) {
    currentTarget.setPointerCapture(pointerId);
    from.current = { y: clientY, height: heightOf() };
  }
  function onPointerMove({ clientY }: PointerEvent) {
    if (from.current) pullTo(from.current.height + clientY - from.current.y);
  }
  function onKeyDown(event: KeyboardEvent) {
    const way = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!way) return;
    event.preventDefault();
    pullTo(heightOf() + way * KEY_STEP_PX);
  }
  const letGo = () => {
    from.current = undefined;
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: an `hr` can't be moved
    <div
      role="separator"
      tabIndex={0}
      className={styles.edge}
      aria-label={t('Resize game area')}
      aria-orientation="horizontal"
      aria-valuenow={Math.round(split ?? 50)}
      onPointerDown={onPointerDown}
      onPointerMove={onPointerMove}
      onLostPointerCapture={letGo}
      onDoubleClick={() => onChange(DEFAULT_GAME_LAYOUT)}
      onKeyDown={onKeyDown}
    />
  );
}
