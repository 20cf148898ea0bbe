/*
 * Renders the screen before a game, with doodles, a short explanation, a start button and a way
 * out. The names and the kind of explanation come from the `game` prop, while the starting flag
 * and the last error come from the store, by character. Pressing start calls `startDraw`, which
 * sets the flag, and this disables the button and changes its label until the request is settled.
 * An error that the store keeps for this game appears below the button.
 */
import { useRef } from 'react';
import type { DrawGameState } from '#shared/draw/state';
import { type Message, msg } from '#shared/i18n/message';
import { useFirstButton } from '../components/useAutoFocus';
import { useT } from '../i18n/lang';
import { DOODLES } from './doodles';
import { startDraw, useDrawStore } from './drawStore';
import { HandButton, Leave } from './HandButton';
import styles from './StartView.module.css';
import { type Doodle, doodlePath, roughWash } from './squiggleLines';

/**
 * One of the texts below says "Three rounds." in words, so the two must change together.
 */
const ROUNDS = 3;

/**
 * The labels are translated only during rendering. The key type makes a name that `DOODLES` lacks
 * a type error.
 */
const SHOWN: readonly [keyof typeof DOODLES, Message][] = [
  ['shrimp', msg('A hand-drawn shrimp')],
  ['crown', msg('A hand-drawn crown')],
  ['horse', msg('A hand-drawn horse')],
];

/** The start screen of a game. */
export function StartView({ game }: { game: DrawGameState }) {
  const t = useT();
  const { characterId, aiName, intro } = game;
  // `startDraw` removes the entry when it is done, so a missing entry counts as not starting.
  const isStarting = useDrawStore(({ starting }) => starting[characterId] === true);
  const error = useDrawStore(({ errors }) => errors[characterId]);
  const place = useRef<HTMLElement>(null);
  useFirstButton(place);
  return (
    <section ref={place} className={styles.start}>
      <div className={styles.doodles}>
        {SHOWN.map(([name, label]) => (
          <Drawn
            key={name}
            name={name}
            doodle={DOODLES[name]}
            label={t(label)}
            isWashed={name === 'crown'}
          />
        ))}
      </div>
      <h2 className={styles.title}>{t('Draw!')}</h2>
      <p className={styles.typed}>
        {intro
          ? t('{name} draws first, you guess. Then it is your turn. One quick round.', {
              name: aiName,
            })
          : t('Take turns drawing and guessing. Three rounds.')}
      </p>
      <HandButton
        seed="start"
        isOn
        disabled={isStarting}
        onClick={() => void startDraw(characterId, ROUNDS)}
      >
        {isStarting ? t('Starting...') : t('Start!')}
      </HandButton>
      {error && (
        <p className={styles.typed} role="alert">
          {error}
        </p>
      )}
      <Leave characterId={characterId} seed="setup-x-hl" />
    </section>
  );
}

interface DrawnProps {
  name: string;
  doodle: Doodle;
  label: string;
  isWashed: boolean;
}

/**
 * The view box has the doodle's own size, so its points need no scaling. The wash comes before the
 * ink, which would otherwise be covered. The name is also the seed of the wash, which keeps its
 * edge the same in each render.
 */
const Drawn = ({ name, doodle, label, isWashed }: DrawnProps) => (
  <svg
    className={styles.doodle}
    data-name={name}
    viewBox={`0 0 ${doodle.width} ${doodle.height}`}
    role="img"
    aria-label={label}
  >
    {isWashed && <path className={styles.wash} d={roughWash(doodle, name)} />}
    <path className={styles.ink} d={doodlePath(doodle)} />
  </svg>
);
