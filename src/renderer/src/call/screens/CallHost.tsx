import { useEffect, useRef } from 'react';
import { Button } from '../../components/Button';
import { KEYS } from '../../components/keys';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { usePlaying } from '../../stores/playing';
import { useUiStore } from '../../stores/uiStore';
import { confirmPresence, setMuted, useVoiceStore } from '../controller/voiceStore';
import { DesktopVoice } from '../overlay/DesktopVoice';
import { OverlayPusher } from '../overlay/OverlayPusher';
import { CallNews } from './CallNews';
import { useIsInCall } from './callers';
import { MicAccessCard } from './MicAccessCard';

/** What a call shows wherever the user is meanwhile. */
export default function CallHost() {
  const micBlocked = useVoiceStore((state) => state.micBlocked);
  const asksForUser = useVoiceStore((state) => state.inactivityPrompt);
  const isInCall = useIsInCall();
  useWayBackFromGames();
  return (
    <>
      <CallNews />
      <OverlayPusher />
      <DesktopVoice />
      {isInCall && <MuteByKey />}
      {micBlocked && <MicAccessCard key={JSON.stringify(micBlocked)} {...micBlocked} />}
      {asksForUser && <InactivityPopup />}
    </>
  );
}

/** Leads back to the call once the user has put away a game with a companion on the line. */
function useWayBackFromGames(): void {
  const participants = useVoiceStore((state) => state.participants);
  const isInCall = useIsInCall();
  // A game that is over still shows how it went, until the user puts it away.
  const stage = usePlaying(
    ({ plays }) =>
      plays.find(({ characterId, isInFront }) => !isInFront && participants.includes(characterId))
        ?.stage,
  );
  const lastStage = useRef(stage);
  useEffect(() => {
    const { view, navigate } = useUiStore.getState();
    const [characterId] = participants;
    const last = lastStage.current;
    lastStage.current = stage;
    if (!last || stage || !isInCall || !characterId) return;
    // If the user has left the start screen of Draw!, keep them where they went.
    if (last === 'open' && view.kind !== 'chat') return;
    // Draw! may be the next game, which opens a moment later.
    if (view.kind === 'voice-call' || view.kind === 'draw') return;
    navigate({ kind: 'voice-call', characterId });
  }, [stage, isInCall, participants]);
}

/** A button that only its keys press: whoever is on a call can mute themselves on every screen. */
function MuteByKey() {
  const toggle = () => setMuted(!useVoiceStore.getState().muted);
  return <button type="button" hidden aria-keyshortcuts={KEYS.mute} onClick={toggle} />;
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
