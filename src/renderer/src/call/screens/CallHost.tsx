import { useEffect, useRef } from 'react';
import { Button } from '../../components/Button';
import { ArrowIcon } from '../../components/icons';
import { KEYS } from '../../components/keys';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { hasPlace, usePlaying, usePlayOf } from '../../stores/playing';
import { useUiStore, wayTo } from '../../stores/uiStore';
import { confirmPresence, setMuted, useVoiceStore } from '../controller/voiceStore';
import { DesktopVoice } from '../overlay/DesktopVoice';
import { OverlayPusher } from '../overlay/OverlayPusher';
import { CallerFace } from './CallerFace';
import styles from './CallHost.module.css';
import { CallNews } from './CallNews';
import { useCallers, useIsInCall } from './callers';
import { MicAccessCard } from './MicAccessCard';

/** Where the way back to a call has its place in the corner. */
const WITH_TILE = ['home', 'awaken', 'add-character', 'character', 'chat', 'settings'];

/** What a call shows wherever the user is meanwhile. */
export default function CallHost() {
  const micBlocked = useVoiceStore((state) => state.micBlocked);
  const asksForUser = useVoiceStore((state) => state.inactivityPrompt);
  const view = useUiStore((state) => state.view);
  // A game has the call among its own controls.
  const play = usePlayOf(view.kind === 'chat' ? view.characterId : '');
  const hasTile = WITH_TILE.includes(view.kind) && !(play && hasPlace(play));
  const isInCall = useIsInCall();
  useWayBackFromGames();
  return (
    <>
      <CallNews />
      <OverlayPusher />
      <DesktopVoice />
      {isInCall && <MuteByKey />}
      {hasTile && isInCall && <CallTile />}
      {micBlocked && <MicAccessCard key={JSON.stringify(micBlocked)} {...micBlocked} />}
      {asksForUser && <InactivityPopup />}
    </>
  );
}

/** Whoever played with somebody on the line finds the call again when the game is over. */
function useWayBackFromGames(): void {
  const participants = useVoiceStore((state) => state.participants);
  const isInCall = useIsInCall();
  const isPlaying = usePlaying(({ plays }) =>
    plays.some(({ characterId, stage }) => stage === 'on' && participants.includes(characterId)),
  );
  const wasPlaying = useRef(false);
  useEffect(() => {
    const { view, navigate } = useUiStore.getState();
    const [characterId] = participants;
    const isOver = wasPlaying.current && !isPlaying;
    wasPlaying.current = isPlaying;
    if (isOver && isInCall && characterId && view.kind !== 'voice-call') {
      navigate({ kind: 'voice-call', characterId });
    }
  }, [isPlaying, isInCall, participants]);
}

/** A button that only its keys press: whoever is on a call can mute themselves on every screen. */
function MuteByKey() {
  const toggle = () => setMuted(!useVoiceStore.getState().muted);
  return <button type="button" hidden aria-keyshortcuts={KEYS.mute} onClick={toggle} />;
}

function CallTile() {
  const t = useT();
  const participants = useVoiceStore((state) => state.participants);
  const speakingId = useVoiceStore((state) => state.speakingId);
  const callers = useCallers(participants);
  const [first] = participants;
  if (!first) return null;
  return (
    <button
      type="button"
      className={styles.tile}
      aria-label={t('Call')}
      {...wayTo({ kind: 'voice-call', characterId: first })}
    >
      {callers.map((caller) => (
        <CallerFace
          key={caller.id}
          caller={caller}
          size={44}
          mood={speakingId === caller.id ? 'speaking' : 'still'}
        />
      ))}
      <span>
        <ArrowIcon dir="left" />
        {t('Call')}
      </span>
    </button>
  );
}

function InactivityPopup() {
  const t = useT();
  const seconds = useVoiceStore((state) => state.inactivitySecondsLeft);
  return (
    <ModalShell title={t('Are you still there?')} tier="stacked" onClose={confirmPresence}>
      <p>{t('This call will end in {seconds} seconds.', { seconds })}</p>
      <ModalFooter>
        <Button autoFocus onClick={confirmPresence}>
          {t("I'm here")}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
