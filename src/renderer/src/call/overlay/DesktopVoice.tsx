import { useEffect } from 'react';
import { kez } from '../../link/kez';
import { useResident } from '../../stores/kezlinkStore';
import { setDesktopLevelResident } from '../audio/speechLevels';
import { useVoiceStore } from '../controller/voiceStore';

/** Moves the mouth of the companion on the desktop while she speaks on a call. */
export function DesktopVoice() {
  const resident = useResident();
  const isSpeaking = useVoiceStore(
    ({ speakingId }) => resident !== null && speakingId === resident,
  );
  useEffect(() => {
    setDesktopLevelResident(resident);
    return () => setDesktopLevelResident(null);
  }, [resident]);
  useEffect(() => {
    if (!resident || !isSpeaking) return;
    kez.kezlinkVoice(resident, true);
    return () => kez.kezlinkVoice(resident, false);
  }, [resident, isSpeaking]);
  return null;
}
