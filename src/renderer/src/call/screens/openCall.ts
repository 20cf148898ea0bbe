import { hasPlace, playOf } from '../../stores/playing';
import { useUiStore } from '../../stores/uiStore';
import { startCall, useVoiceStore } from '../controller/voiceStore';
import { isInCall } from './callers';

/** Calls a companion, or shows the running call. If a game is open, the call starts beside it. */
export async function openCall(characterId: string): Promise<void> {
  const play = playOf(characterId);
  const isBeside = play && hasPlace(play) && !isInCall(useVoiceStore.getState());
  // If speech recognition is missing, the call screen offers to download it.
  if (isBeside && (await isVoiceReady())) return startCall(characterId);
  useUiStore.getState().navigate({ kind: 'voice-call', characterId });
}

/** Whether speech recognition is ready. Loaded on demand, so that the window opens faster. */
const isVoiceReady = () =>
  import('./useVoiceModule')
    .then(({ missingRecogniser }) => missingRecogniser())
    .then(
      (missing) => missing === null,
      () => false,
    );
