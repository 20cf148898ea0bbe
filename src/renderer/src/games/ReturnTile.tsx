import type { ComponentProps } from 'react';
import { gameName } from '#shared/games/catalogue';
import { isGameId } from '#shared/games/names';
import { useVoiceStore } from '../call/controller/voiceStore';
import { CallerFace } from '../call/screens/CallerFace';
import { useCallers, useIsInCall } from '../call/screens/callers';
import { ArrowIcon } from '../components/icons';
import { useT } from '../i18n/lang';
import type { View } from '../stores/places';
import { hasPlace, isGoingOn, type Play, usePlaying, usePlayOf } from '../stores/playing';
import { useSharing } from '../stores/sharing';
import { useUiStore, wayTo } from '../stores/uiStore';
import { launchGame } from './launch';
import styles from './ReturnTile.module.css';
import { TILES } from './tiles';

/** The screens with space for the tile. */
const SCREENS = [
  'home',
  'awaken',
  'add-character',
  'character',
  'chat',
  'voice-call',
  'draw',
  'settings',
];

/** A tile in the corner that leads back to a running game, or else to the call. */
export function ReturnTile() {
  const { view, isGameFull } = useUiStore();
  const hiddenPlay = usePlaying(({ plays }) => plays.find((play) => isHidden(play, view)));
  const play = usePlayOf('characterId' in view ? view.characterId : '');
  const isShown = play && hasPlace(play) && screenOf(play) === view.kind;
  // Games show the call among their own controls; Draw! does so only during a round.
  const hasControls = isShown && (view.kind === 'chat' || isGoingOn(play));
  const isInCall = useIsInCall();
  if (isGameFull || !SCREENS.includes(view.kind)) return null;
  if (hiddenPlay) return <GameTile play={hiddenPlay} />;
  const hasCall = isInCall && view.kind !== 'voice-call' && !hasControls;
  return hasCall && <CallTile />;
}

const screenOf = ({ game }: Play): string => (TILES[game]?.open ? game : 'chat');

/** Tells whether a game runs in this window but isn't on the current screen. */
function isHidden(play: Play, view: View): boolean {
  const { characterId, game } = play;
  if (!isGoingOn(play) || !hasPlace(play) || isGameId(game)) return false;
  return !(
    view.kind === screenOf(play) &&
    'characterId' in view &&
    view.characterId === characterId
  );
}

function GameTile({ play: { characterId, game } }: { play: Play }) {
  const t = useT();
  const picture = TILES[game]?.picture;
  return (
    <Tile label={t(gameName(game))} onClick={() => launchGame(characterId, game)}>
      {picture && <img src={picture} alt="" />}
    </Tile>
  );
}

function CallTile() {
  const t = useT();
  const participants = useVoiceStore((state) => state.participants);
  const speakingId = useVoiceStore((state) => state.speakingId);
  const callers = useCallers(participants);
  const isSharing = useSharing(({ share }) => share !== null);
  const [first] = participants;
  if (!first) return null;
  const label = isSharing ? t('Sharing {what}', { what: t('your screen') }) : t('Voice call');
  return (
    <Tile label={label} {...wayTo({ kind: 'voice-call', characterId: first })}>
      {callers.map((caller) => (
        <CallerFace
          key={caller.id}
          caller={caller}
          size={44}
          mood={speakingId === caller.id ? 'speaking' : 'still'}
        />
      ))}
    </Tile>
  );
}

const Tile = ({ label, children, ...button }: { label: string } & ComponentProps<'button'>) => (
  <button {...button} type="button" className={styles.tile} aria-label={label}>
    {children}
    <span>
      <ArrowIcon dir="left" />
      {label}
    </span>
  </button>
);
