import { useEffect } from 'react';
import { kez } from '../../link/kez';
import { useResident } from '../../stores/kezlinkStore';
import { setDesktopLevelResident } from '../audio/speechLevels';
import { useVoiceStore } from '../controller/voiceStore';

/** Has whoever lives on the desktop move her mouth there to what she says here. */
export function DesktopVoice() {
  const resident = useResident();
  const speaks = useVoiceStore(({ speakingId }) => resident !== null && speakingId === resident);
  useEffect(() => {
    setDesktopLevelResident(resident);
    return () => setDesktopLevelResident(null);
  }, [resident]);
  useEffect(() => {
    if (!resident || !speaks) return;
    kez.kezlinkVoice(resident, true);
    return () => kez.kezlinkVoice(resident, false);
  }, [resident, speaks]);
  return null;
}
