import { useEffect, useRef } from 'react';
import { Button } from '../../components/Button';
import { ModalFooter, ModalShell } from '../../components/ModalShell';
import { useT } from '../../i18n/lang';
import { usePlaying } from '../../stores/playing';
import { useUiStore } from '../../stores/uiStore';
import { confirmPresence, useVoiceStore } from '../controller/voiceStore';
import { DesktopVoice } from '../overlay/DesktopVoice';
import { OverlayPusher } from '../overlay/OverlayPusher';
import { useIsInCall } from './callers';
import { MicAccessCard } from './MicAccessCard';
import { UnheardLines } from './UnheardLines';

/** The parts of a call that belong to every screen, and are loaded while the window is idle. */
export default function CallHost() {
  const micBlocked = useVoiceStore((state) => state.micBlocked);
  const isAskingPresence = useVoiceStore((state) => state.inactivityPrompt);
  useReturnFromGames();
  return (
    <>
      <UnheardLines />
      <OverlayPusher />
      <DesktopVoice />
      {micBlocked && <MicAccessCard key={JSON.stringify(micBlocked)} {...micBlocked} />}
      {isAskingPresence && <InactivityPopup />}
    </>
  );
}

/** Opens the call screen again when the user has closed a game during a call. */
function useReturnFromGames(): void {
  const participants = useVoiceStore((state) => state.participants);
  const isInCall = useIsInCall();
  // A finished game still shows its result until the user closes it.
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
    // Draw! may be the next game, and opens a moment later.
    if (view.kind === 'voice-call' || view.kind === 'draw') return;
    navigate({ kind: 'voice-call', characterId });
  }, [stage, isInCall, participants]);
}

function InactivityPopup() {
  const t = useT();
  const seconds = useVoiceStore((state) => state.inactivitySecondsLeft);
  return (
    <ModalShell title={t('Are you still there?')} tier="stacked" onClose={confirmPresence}>
      <p>{t('This call will end in {seconds} seconds.', { seconds })}</p>
      <ModalFooter>
        {/* The focus is here at once, so screen readers skip the rest of the dialog. */}
        <Button autoFocus aria-description={t('Are you still there?')} onClick={confirmPresence}>
          {t("I'm here")}
        </Button>
      </ModalFooter>
    </ModalShell>
  );
}
