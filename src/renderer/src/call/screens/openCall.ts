import { hasPlace, playOf } from '../../stores/playing';
import { useUiStore } from '../../stores/uiStore';
import { startCall, useVoiceStore } from '../controller/voiceStore';
import { isInCall } from './callers';

/** Calls a companion or shows the call. With a game open it begins beside that, which stays in view. */
export async function openCall(characterId: string): Promise<void> {
  const play = playOf(characterId);
  const isBeside = play && hasPlace(play) && !isInCall(useVoiceStore.getState());
  // The call's own screen sees to what is missing.
  if (isBeside && (await isHeard())) return startCall(characterId);
  useUiStore.getState().navigate({ kind: 'voice-call', characterId });
}

/** Whether the user could be understood right away. The window starts without what knows it. */
const isHeard = () =>
  import('./useVoiceModule')
    .then(({ missingRecogniser }) => missingRecogniser())
    .then(
      (missing) => missing === null,
      () => false,
    );
