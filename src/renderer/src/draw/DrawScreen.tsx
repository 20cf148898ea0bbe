import '@fontsource/architects-daughter';
import '@fontsource/long-cang/chinese-simplified.css';
import { useEffect, useRef } from 'react';
import type { DrawGameState } from '#shared/draw/state';
import { ChatTopBar } from '../chat/ChatTopBar';
import { GameControls } from '../chat/GameControls';
import '../components/caveat.css';
import { PixelPortrait } from '../components/PixelPortrait';
import { useNearLowerEdge } from '../components/useNearLowerEdge';
import { useArrival } from '../games/arrival';
import { useT } from '../i18n/lang';
import { useCompanion } from '../stores/companions';
import { usePlayOf } from '../stores/playing';
import { useUiStore } from '../stores/uiStore';
import { DrawNews } from './DrawNews';
import styles from './DrawScreen.module.css';
import { endIfNotStarted, openDraw, pickWord, useDrawStore } from './drawStore';
import { Gallery } from './Gallery';
import { GameView } from './GameView';
import { HandButton, Leave } from './HandButton';
import { StartView } from './StartView';

/** The controls appear when the pointer is this close to the lower edge. */
const CONTROLS_ZONE_PX = 72;

/** The screen of a drawing and guessing game with a companion. */
export default function DrawScreen({ characterId }: { characterId: string }) {
  const t = useT();
  const companion = useCompanion(characterId);
  const game = useDrawStore(({ games }) => games[characterId]);
  const isFull = useUiStore((state) => state.isGameFull);
  useEffect(() => {
    void openDraw(characterId);
    return () => endIfNotStarted(characterId);
  }, [characterId]);
  useEffect(() => () => useUiStore.setState({ isGameFull: false }), []);

  const name = companion?.name ?? t('Companion');
  const face = (
    <PixelPortrait
      seed={characterId + name}
      portraitImage={companion?.portrait_image ?? null}
      size={22}
      round
      aria-hidden
    />
  );
  return (
    <section className={styles.screen}>
      {!isFull && (
        <ChatTopBar
          characterId={characterId}
          companion={{ name, face }}
          cardOpen={false}
          onOpenCard={() => useUiStore.getState().navigate({ kind: 'character', characterId })}
        />
      )}
      <Paper characterId={characterId} game={game} />
    </section>
  );
}

function Paper({ characterId, game }: { characterId: string; game?: DrawGameState }) {
  const t = useT();
  const error = useDrawStore(({ errors }) => errors[characterId]);
  const play = usePlayOf(characterId);
  const [isNear, nearness] = useNearLowerEdge(CONTROLS_ZONE_PX);
  const paper = useRef<HTMLElement>(null);
  useArrival(paper);
  const isOn = game?.phase === 'drawing' || game?.phase === 'turn-end';
  return (
    <section
      ref={paper}
      className={styles.paper}
      aria-label={t('Draw!')}
      tabIndex={-1}
      data-paper
      {...nearness}
    >
      {game && <DrawNews game={game} />}
      {game ? (
        <Phase game={game} />
      ) : (
        <p className={styles.waiting} role={error ? 'alert' : undefined}>
          {error ?? t('Loading...')}
        </p>
      )}
      {isOn && play && (
        <div className={styles.controls} data-shown={isNear || undefined}>
          <GameControls play={play} />
        </div>
      )}
    </section>
  );
}

function Phase({ game }: { game: DrawGameState }) {
  switch (game.phase) {
    case 'setup':
      return <StartView game={game} />;
    case 'pick':
      return <WordPick game={game} />;
    case 'gallery':
      return <Gallery game={game} />;
    default:
      return <GameView game={game} />;
  }
}

function WordPick({ game: { characterId, wordChoices } }: { game: DrawGameState }) {
  const t = useT();
  const title = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    // Focus the title, so that leftover keystrokes don't pick the first word.
    if (document.activeElement === document.body) title.current?.focus();
  }, []);
  return (
    <section className={styles.pick}>
      <h2 ref={title} tabIndex={-1}>
        {t('Pick a word')}
      </h2>
      <div>
        {wordChoices.map((word) => (
          <HandButton key={word} seed={`pick-${word}`} onClick={() => pickWord(characterId, word)}>
            {word}
          </HandButton>
        ))}
      </div>
      <Leave characterId={characterId} seed="pick-x-hl" />
    </section>
  );
}
